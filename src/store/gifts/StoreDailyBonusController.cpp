/*
 * Redraws the gift panel from the bonus manager and the server clock on each frame, so a change of
 * state needs no event of its own. Collecting only asks the manager for the reward; the next frame
 * shows what came of it. The badge on the store button polls the same manager.
 */
#include "store/gifts/StoreDailyBonusController.h"

#include "engine/core/Node.h"
#include "engine/view/Text.h"
#include "events/CreditsEvents.h"
#include "framework/NetworkTimeHelper.h"
#include "framework/SimpleCountDown.h"
#include "framework/TovrelEventManager.h"
#include "store/rules/StoreDailyBonusManager.h"
#include "utility/StringUtility.h"

COMPONENT_TYPE(
    StoreDailyBonusController,
    FIELD(Gift),
    FIELD(ColdDown),
    FIELD(Offline),
    FIELD(FirstDay),
    FIELD(InARow),
    FIELD(DayText),
    FIELD(RewardText),
    FIELD(NextCountDown),
    FIELD(BreakCountDown),
    OPERATION(Collect))
COMPONENT_TYPE(StoreDailyBonusBuyButtonIcon, FIELD(Icon))

void StoreDailyBonusController::OnFrame() {
    const StoreDailyBonusManager& bonus = StoreDailyBonusManager::Instance();
    const bool canCollect = !bonus.IsColdingDown(),
               hasTime = NetworkTimeHelper::Instance().IsServerTimeGetted();
    const int days = bonus.GetAccumulatedDays();
    Gift->SetActive(canCollect);
    ColdDown->SetActive(!canCollect && hasTime);
    Offline->SetActive(!hasTime);
    FirstDay->SetActive(days == 0);
    InARow->SetActive(days > 0);
    // Today is one more than the days already counted: 0 gives Day 1, 4 gives Day 5.
    DayText->text = "Day " + std::to_string(days + 1);
    RewardText->text = StringUtility::FormatNumberStringWithComma(bonus.CurrentReward()) + " Coins";
    NextCountDown->Init(bonus.GetNextEffectDate());
    BreakCountDown->Init(bonus.GetBreakSignDate());
}

void StoreDailyBonusController::Collect() {
    // The coin effect is raised only if the manager grants the reward, so a refused tap shows no
    // coins.
    if (StoreDailyBonusManager::Instance().GetReward())
        TovrelEventManager::instance().Raise(CollectingCoinsEffectEvent{-1});
}

void StoreDailyBonusBuyButtonIcon::OnFrame() {
    Icon->SetActive(!StoreDailyBonusManager::Instance().IsColdingDown());
}
