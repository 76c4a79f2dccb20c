/*
 * Finds or creates the view in the node of the PopWindowManager, then has it download the picture
 * of the given user and show it on arrival.
 */
#include "shell/tester/MakeSpriteForFaceBook.h"

#include "engine/core/Node.h"
#include "engine/view/Image.h"
#include "framework/UIUtility.h"
#include "sdk/FacebookHelper.h"
#include "ui/pictures/SpriteStoreManager.h"
#include "ui/windows/PopWindowManager.h"

using namespace engine;

COMPONENT_TYPE(MakeSpriteForFaceBook, FIELD(icon))

void MakeSpriteForFaceBook::Show(const std::string& userId) {
    const Node* view = UIUtility::FindOrInstantiateUI<MakeSpriteForFaceBook>(
        &PopWindowManager::Instance()->GetNode(), "Map/UIBar/Test_Icon");
    if (view)
        view->Get<MakeSpriteForFaceBook>()->GetIcon(userId);
}

void MakeSpriteForFaceBook::GetIcon(const std::string& userId) {
    // Hides the picture of the user asked for before, until the new one is there.
    icon->GetNode().SetActive(false);
    const std::string url = FacebookHelper::GetProfilePictureURLWithID(userId);
    SpriteStoreManager::Instance().DownloadSprite(userId, url, [view = Ref(this)](const std::string& key) {
        // The download may outlast the view; the Ref is then empty and the picture is left alone.
        if (!view)
            return;
        view->icon->sprite = SpriteStoreManager::Instance().GetSprite(key);
        view->icon->GetNode().SetActive(true);
    });
}
