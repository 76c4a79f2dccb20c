/*
 * Shows the daily gift either as ready to collect or as counting down, and pays it out on request.
 * Neither component is told when the cooldown changes: both ask the manager in each frame. The
 * panel redraws only when the answer differs from what it last drew, while the badge simply sets
 * its icon.
 */
#include "store/StoreDailyBonusController.h"

#include "engine/core/Node.h"
#include "engine/view/Text.h"
#include "events/CreditsEvents.h"
#include "framework/SimpleCountDown.h"
#include "framework/TovrelEventManager.h"
#include "lobby/rules/VIPSystem.h"
#include "store/rules/StoreDailyBonusManager.h"
#include "utility/StringUtility.h"

COMPONENT_TYPE(
    StoreDailyBonusController,
    FIELD(Gift),
    FIELD(ColdDown),
    FIELD(RewardText),
    FIELD(NextCountDown),
    OPERATION(Collect))
COMPONENT_TYPE(StoreDailyBonusBuyButtonIcon, FIELD(Icon))

void StoreDailyBonusController::OnStart() {
    // OnFrame notices only a change of the cooldown, so a new VIP level needs this to redraw the
    // amount.
    VIPSystem::Instance().VIPLevelDataChangeEvent.Add(this, &StoreDailyBonusController::Refresh);
}

void StoreDailyBonusController::OnFrame() {
    // _canCollect is the opposite of cooling down, so equal values mean that the panel is out of
    // date.
    if (_canCollect == StoreDailyBonusManager::Instance().IsColdingDown())
        Refresh();
}

void StoreDailyBonusController::Collect() {
    if (StoreDailyBonusManager::Instance().GetReward())
        TovrelEventManager::instance().Raise(CollectingCoinsEffectEvent{-1});
}

void StoreDailyBonusController::Refresh() {
    const StoreDailyBonusManager& bonus = StoreDailyBonusManager::Instance();
    _canCollect = !bonus.IsColdingDown();
    Gift->SetActive(_canCollect);
    ColdDown->SetActive(!_canCollect);
    RewardText->text = StringUtility::FormatNumberStringWithComma(bonus.CurrentReward()) + " Coins";
    NextCountDown->Init(bonus.GetNextEffectDate());
}

void StoreDailyBonusBuyButtonIcon::OnFrame() {
    Icon->SetActive(!StoreDailyBonusManager::Instance().IsColdingDown());
}
