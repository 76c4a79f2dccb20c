/*
 * Puts an icon below the first GiftParent found in the roots, if the helper reports a double. The
 * component asks the helper again in each frame and destroys its own node once that is over.
 */
#include "lobby/DoubleLevelUpIcon.h"

#include "engine/core/Node.h"
#include "engine/core/World.h"
#include "framework/UIUtility.h"
#include "lobby/rules/DoubleLevelUpHelper.h"

using namespace engine;

COMPONENT_TYPE(DoubleLevelUpIcon)

void DoubleLevelUpIcon::TryShow() {
    if (!DoubleLevelUpHelper::Instance().IsInDouble())
        return;
    for (Node* root : World::Current().Roots()) {
        if (Node* place = root->FindDeep("GiftParent")) {
            UIUtility::CreateObj("Game/UI/BillBoard/DoubleLevelUpIcon", place);
            return;
        }
    }
}

void DoubleLevelUpIcon::OnFrame() {
    if (!DoubleLevelUpHelper::Instance().IsInDouble())
        GetNode().Destroy();
}
