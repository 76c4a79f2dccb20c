/*
 * Shows rewards side by side and, once confirmed, lets the credits display count up.
 * InitRewardView fills the row and keeps the callback, OnConfirmClick starts the hiding of window
 * and dark, and the animator's key leads to OnHideAnimatorEnd, which finishes.
 */
#include "progress/rewards/RewardPopView.h"

#include "engine/animation/Animator.h"
#include "engine/core/Node.h"
#include "engine/view/Image.h"
#include "engine/view/Text.h"
#include "events/CreditsEvents.h"
#include "framework/AnimatorBehaviour.h"
#include "framework/TovrelEventManager.h"
#include "framework/UIUtility.h"
#include "progress/rules/RewardsManager.h"

using namespace engine;

COMPONENT_TYPE(RewardPopItem, FIELD(IconImage), FIELD(CountText))
COMPONENT_TYPE(
    RewardPopView,
    FIELD(_rewardPrefab),
    FIELD(RewardParent),
    FIELD(AnimatorBehaviour),
    FIELD(FadeAnimator),
    FIELD(HideAnimatorKey),
    OPERATION(OnConfirmClick))

void RewardPopItem::UpdateItem(const std::string& icon, const std::string& countStr, float width) {
    GetNode().SetSize({width, GetNode().GetPlace().size.y});
    IconImage->sprite = icon;
    // After the sprite is set, as the size comes from the picture.
    IconImage->SetNativeSize();
    CountText->text = countStr;
}

void RewardPopView::OnStart() {
    AnimatorBehaviour->RegisteCallBack(HideAnimatorKey, {this, &RewardPopView::OnHideAnimatorEnd});
}

void RewardPopView::InitRewardView(
    const std::vector<std::string>& icons,
    const std::vector<std::string>& descs,
    float width,
    Callback<> action) {
    _checkOutClickAction = std::move(action);
    // The shorter list decides: 3 icons and 2 texts make 2 items.
    for (std::size_t i = 0; i < std::min(icons.size(), descs.size()); ++i) {
        Node* item = UIUtility::CreateObj(_rewardPrefab, RewardParent, true, true, true);
        item->Get<RewardPopItem>()->UpdateItem(icons[i], descs[i], width);
    }
}

void RewardPopView::OnConfirmClick() {
    AnimatorBehaviour->SetTrigger("HideTrigger");
    FadeAnimator->SetTrigger("HideTrigger");
}

// The callback runs before a total is taken from the history, so credits that it pays with their
// history are in the queue by then. One total is taken for each view; -1 goes out if none is left.
void RewardPopView::OnHideAnimatorEnd(int) {
    if (_checkOutClickAction)
        _checkOutClickAction();
    GetNode().Destroy();
    TovrelEventManager::instance().Raise(
        CollectingCoinsEffectEvent{RewardsManager::Instance().GetNextCreditsHistory()});
}
