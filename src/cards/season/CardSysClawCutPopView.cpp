/*
 * Shows a reward while its clip runs, then hands over to the window that lists it. Show fills in
 * the credits and takes the hold; the clip calls SetRewardRegion to put the right gift into the
 * claw, and End to finish. Hide gives the hold and the sound back.
 */
#include "cards/season/CardSysClawCutPopView.h"

#include "cards/rules/CardSeasonActivity.h"
#include "cards/season/CardSysSeasonActivityController.h"
#include "engine/view/Text.h"
#include "events/CreditsEvents.h"
#include "framework/SkeletonBehaviour.h"
#include "framework/TovrelEventManager.h"
#include "progress/rules/RewardsManager.h"
#include "ui/audio/AudioManager.h"

#include <algorithm>

COMPONENT_TYPE(
    CardSysClawCutPopView,
    FIELD(_skeleton),
    FIELD(_creditsText),
    CLIP_EVENT(SetRewardRegion),
    CLIP_EVENT(End))

namespace {

constexpr const char* kSlotName = "liwu";

// A type that isn't listed leaves the slot as the skeleton has it.
constexpr std::pair<RewardType, const char*> kRegions[] = {
    {RewardType::CollectCardPackage, "pkg0"},
    {RewardType::CollectCardPackageGolden, "pkg1"},
    {RewardType::CollectCardNormalWild, "wild0"},
    {RewardType::CollectCardFranticWild, "wild1"},
    {RewardType::CollectCardSuperWild, "wild2"},
};

} // namespace

void CardSysClawCutPopView::Show() {
    CardSysPopWindow::Show();
    // Going back takes the same way as the end of the clip, so the rewards are still listed.
    SetBackAction([this] { End(); });
    _hold.emplace();
    const auto credits = About<ConsumeStarExtraReward>().credits;
    _creditsText->text = "+" + StringUtility::FormatNumberStringWithComma(credits);
    AudioManager::PlaySound(AudioType::CardSys_ClawMachine);
}

void CardSysClawCutPopView::Hide() {
    CardSysPopWindow::Hide();
    // Done here and not in End, since Close also comes through Hide. A hold that stayed would keep
    // each later summary shut.
    _hold.reset();
    AudioManager::StopSound(AudioType::CardSys_ClawMachine);
}

void CardSysClawCutPopView::SetRewardRegion() {
    const RewardType type = About<ConsumeStarExtraReward>().type;
    const auto region = std::ranges::find(kRegions, type, &std::pair<RewardType, const char*>::first);
    if (region != std::end(kRegions))
        _skeleton->ChangeSlotRegion(kSlotName, region->second);
}

void CardSysClawCutPopView::End() {
    // Asked for before Close, so that the next window is there first. The callback captures
    // nothing of this window and can run after it has closed.
    CardSysSeasonActivityController::Instance().TryOpenRewardTips(
        RewardsManager::Instance().GetRewardsById(About<ConsumeStarExtraReward>().rewardId),
        "YOUR CLAW MACHINE REWARDS",
        /*force=*/false,
        [] {
            TovrelEventManager::instance().Raise(CollectingCoinsEffectEvent{-1}); // they aren't on the list
            CardSysSeasonActivityController::Instance().PopSummaryView(/*force=*/false);
        });
    Close();
}
