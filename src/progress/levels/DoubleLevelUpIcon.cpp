/*
 * Puts the icon under the node GiftParent if double experience is running, and does nothing
 * without such a node; the component removes its own node in the first frame after the end.
 */
#include "progress/levels/DoubleLevelUpIcon.h"

#include "engine/core/Node.h"
#include "framework/UIUtility.h"
#include "progress/rules/DoubleLevelUpHelper.h"

using namespace engine;

COMPONENT_TYPE(DoubleLevelUpIcon)

void DoubleLevelUpIcon::TryShow() {
    if (!DoubleLevelUpHelper::Instance().IsInDouble())
        return;
    if (Node* place = UIUtility::FindObj("GiftParent"))
        UIUtility::CreateObj("Game/UI/BillBoard/DoubleLevelUpIcon", place);
}

void DoubleLevelUpIcon::OnFrame() {
    if (!DoubleLevelUpHelper::Instance().IsInDouble())
        GetNode().Destroy();
}
