#include "shell/tester/MakeSpriteForFaceBook.h"

#include "engine/core/Node.h"
#include "engine/view/Image.h"
#include "framework/UIUtility.h"
#include "shell/pictures/SpriteStoreManager.h"
#include "shell/windows/PopWindowManager.h"

using namespace engine;

COMPONENT_TYPE(MakeSpriteForFaceBook, FIELD(icon))

void MakeSpriteForFaceBook::Show(const std::string& url) {
    const Node* view = UIUtility::FindOrInstantiateUI<MakeSpriteForFaceBook>(
        &PopWindowManager::Instance()->GetNode(), "Map/UIBar/Test_Icon");
    if (view)
        view->Get<MakeSpriteForFaceBook>()->GetIcon(url);
}

void MakeSpriteForFaceBook::GetIcon(const std::string& url) {
    icon->GetNode().SetActive(false);
    SpriteStoreManager::Instance().DownloadSprite(url, url, [view = Ref(this)](const std::string& key) {
        if (!view)
            return;
        view->icon->sprite = SpriteStoreManager::Instance().GetSprite(key);
        view->icon->GetNode().SetActive(true);
    });
}
