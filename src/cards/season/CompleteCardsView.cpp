/*
 * Shows what a finished group or a finished album has paid, with one class serving both windows.
 * Which fields are bound decides the branch in Show, and closing sets off the coin effect.
 */
#include "cards/season/CompleteCardsView.h"

#include "cards/rules/CardSeasonActivity.h"
#include "cards/season/CardSysSeasonActivityController.h"
#include "engine/view/Image.h"
#include "engine/view/Text.h"
#include "events/CreditsEvents.h"
#include "framework/TovrelEventManager.h"
#include "utility/StringUtility.h"

COMPONENT_TYPE(
    CompleteCardsView,
    OPTIONAL(_groupIcon),
    OPTIONAL(_groupNameText),
    OPTIONAL(_groupRewardText),
    OPTIONAL(_finalRewardText))

void CompleteCardsView::Show() {
    Base::Show();
    // Only the album's window binds this text. It must return here, as the group's fields below
    // are used without a check.
    if (_finalRewardText) {
        _finalRewardText->text =
            StringUtility::FormatNumberStringWithComma(_context->GetFinalReward(About<int>()));
        return;
    }
    const CardSysConfig& config = CardSysConfig::Instance();
    const ZvsCardGroupData* group = config.GetCardGroupDataById(About<int>());
    if (!group) // testers open it without one
        group = &config.GetCardGroupDatas().front();
    _groupIcon->sprite = config.GetGroupSpriteByGroupId(group->Id);
    _groupNameText->text = group->Name;
    _groupRewardText->text =
        StringUtility::FormatNumberStringWithComma(config.GetCardGroupRewardsById(group->Id));
}

void CompleteCardsView::Close() {
    Base::Close();
    // Raised here so that each way of closing through Close sets it off.
    TovrelEventManager::instance().Raise(CollectingCoinsEffectEvent{-1});
}
