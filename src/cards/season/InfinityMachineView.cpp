/*
 * Offers the claw machine at several star prices and plays it for the price the player picks. Show
 * subscribes UpdateView to the season's data changes and draws once; each update hands every cell
 * its index and a callback that closes the window. A click makes the cell pay through the season,
 * and the result decides whether a tip or the next window appears.
 */
#include "cards/season/InfinityMachineView.h"

#include "activities/rules/ActivityManager.h"
#include "cards/rules/CardSeasonActivity.h"
#include "cards/season/CardSysSeasonActivityController.h"
#include "engine/view/Button.h"
#include "engine/view/Text.h"
#include "ui/audio/AudioManager.h"

COMPONENT_TYPE(
    InfinityMachineViewCell, FIELD(starCostText), FIELD(rewardText), FIELD(_button), OPERATION(OnButtonClick))
COMPONENT_TYPE(InfinityMachineView, FIELD(_starCountText), FIELD(_cells))

void InfinityMachineViewCell::SetCell(int index, Callback<> onClose) {
    _index = index;
    _onClose = std::move(onClose);
    const CardSysConfig& config = CardSysConfig::Instance();
    const int cost = config.GetInfinityMachineDataByIndex(index).StarCost;
    starCostText->text = std::to_string(cost);
    rewardText->text = "WIN UP TO\n<color=#6FEC00>" +
        StringUtility::FormatNumberStringWithComma(config.GetInfinityRewardsByIndex(index)) +
        "</color> COINS.";
    const auto* season = ActivityManager::Opened<CardSeasonActivity>();
    // Having exactly the price is enough. This sets only the look: OnButtonClick doesn't test it
    // but leaves the decision to ConsumeStar.
    _button->looksDisabled = season && season->SeasonUserData().starCount < cost;
}

void InfinityMachineViewCell::OnButtonClick() {
    AudioManager::PlaySound(AudioType::CardSys_ClawButton);
    auto* season = ActivityManager::Opened<CardSeasonActivity>();
    if (!season)
        return;
    const ConsumeStarResult result = season->ConsumeStar(_index);
    auto& controller = CardSysSeasonActivityController::Instance();
    if (!result.Reward)
        return controller.PopConsumeStarFailTips(result);
    controller.TryPopWindow(CardSysWindowType::ClawCut, /*force=*/true, *result.Reward);
    // Reached only when a reward came back, so a failed payment leaves the window open for another
    // price.
    _onClose();
}

void InfinityMachineView::Show() {
    CardSysPopWindow::Show();
    _context->onDataChanged.Add(this, &InfinityMachineView::UpdateView);
    UpdateView();
}

void InfinityMachineView::UpdateView() {
    if (!_context)
        return; // the season is over, and the window on its way out
    _starCountText->text = std::to_string(_context->SeasonUserData().starCount);
    for (int i = 0; const auto& cell : _cells)
        cell->SetCell(i++, [this] { Close(); });
}
