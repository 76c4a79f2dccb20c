/*
 * Lists rewards in a window, one grid for each line, and starts what has to follow once it closes.
 * Show notes whether packages or credits are among the lines, and Hide acts on these notes. While
 * the window is open its SummaryHold keeps the controller from showing the summary of new cards.
 */
#include "cards/season/CardSysRewardTips.h"

#include "cards/rules/CardSysConfig.h"
#include "cards/season/CardSysSeasonActivityController.h"
#include "engine/core/Node.h"
#include "engine/view/Image.h"
#include "engine/view/Text.h"
#include "events/CreditsEvents.h"
#include "framework/TovrelEventManager.h"
#include "ui/audio/AudioManager.h"

#include <algorithm>

COMPONENT_TYPE(CardSysRewardTipsGrid, FIELD(countText))
COMPONENT_TYPE(
    CardSysRewardTips,
    FIELD(_descText),
    FIELD(_gridsRoot),
    FIELD(_laterClickBtnGob),
    OPERATION(OnCollectClick),
    OPERATION(OnLaterClick))

void CardSysRewardTipsGrid::SetGrid(const RewardNode& reward, int count) {
    iconImage->sprite = CardSysConfig::GetRewardIconSprites(std::string(engine::NameOf(reward.RewardType)));
    const std::pair<engine::Text&, std::string> texts[] = {
        {*countText, "x" + std::to_string(count)},
        {*rewardText, CardSysSeasonActivityController::GetValueText(reward)},
        {*expainText, reward.RewardDesc}};
    // An empty value hides its text, so GetValueText can return "" for rewards that have no number
    // to show.
    for (const auto& [text, value] : texts) {
        text.text = value;
        text.GetNode().SetActive(!value.empty());
    }
}

void CardSysRewardTips::Show() {
    CardSysPopWindow::Show();
    // Going back counts as collecting, so onCollectClick isn't missed that way.
    SetBackAction([this] { OnCollectClick(); });
    _hold.emplace();
    const auto rewards = About<CardSysRewards>();
    for (const auto& [reward, count] : rewards.lines) {
        CardSysSeasonActivityController::CreateCardSysRewardTipsGrid(reward, count, *_gridsRoot);
        const RewardType type = reward.RewardType;
        _hasPackage |= type == RewardType::CollectCardPackage || type == RewardType::CollectCardPackageGolden;
        _hasCredits |= type == RewardType::Credits;
    }
    _descText->text = rewards.desc;
    _descText->GetNode().Parent()->SetActive(!rewards.desc.empty()); // with its ribbon
    _laterClickBtnGob->SetActive(rewards.onLaterClick != nullptr);
    AudioManager::PlaySound(AudioType::CardSys_RewardTips);
}

// The hold must go before PopSummaryView, which does nothing while one is held. Each flag is
// cleared as it is read, so a second Hide doesn't repeat the effects.
void CardSysRewardTips::Hide() {
    CardSysPopWindow::Hide();
    _hold.reset();
    if (std::exchange(_hasCredits, false))
        TovrelEventManager::instance().Raise(CollectingCoinsEffectEvent{-1});
    if (std::exchange(_hasPackage, false))
        CardSysSeasonActivityController::Instance().PopSummaryView(/*force=*/false);
}

void CardSysRewardTips::OnCollectClick() {
    Close();
    if (const auto rewards = About<CardSysRewards>(); rewards.onCollectClick)
        rewards.onCollectClick();
}

// Clearing the flag before Close keeps Hide from asking for the summary. The callback needs no
// check, as Show hides this button when there is none.
void CardSysRewardTips::OnLaterClick() {
    _hasPackage = false;
    Close();
    About<CardSysRewards>().onLaterClick();
}
