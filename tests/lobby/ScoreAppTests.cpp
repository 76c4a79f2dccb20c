/*
 * Checks when the player is asked to rate the game or a machine, and what that pays. The rules
 * read spin counts, times and daily counters from the saved user data, so tests set those fields
 * or let the clock run, then press through the real windows. Seeing the page or closing it changes
 * the saved data, and with it the next answer of the rules.
 */
#include "config/MapSettingConfig.h"
#include "events/AccountEvents.h"
#include "events/SceneEvents.h"
#include "events/SocialEvents.h"
#include "framework/NetworkTimeHelper.h"
#include "lobby/feedback/GuideCommentManager.h"
#include "lobby/rules/MachineCommentHelper.h"
#include "lobby/rules/ScoreAppSystem.h"
#include "shell/windows/PopWindowConfig.h"
#include "tests/WindowGame.h"
#include "ui/windows/UIManager.h"
#include "userdata/UserDeviceLocalData.h"
#include "userdata/UserMachineData.h"

namespace {

struct OlderRatings : WindowGame {};

TEST_F(OlderRatings, OfTheGameAreDueToRegularPlayersUntilTheyHaveSeenThePage) {
    const ScoreAppSystem& rules = ScoreAppSystem::Instance();
    const int spins = MapSettingConfig::Instance().Read("TotalSpinCountToOpenScoreApp", 0);
    UserMachineData::Instance().TotalSpinCount = spins;
    EXPECT_FALSE(rules.CheckUserScoredRecord());
    // The limit itself isn't enough; it takes one spin more.
    UserMachineData::Instance().TotalSpinCount = spins + 1;
    EXPECT_TRUE(rules.CheckUserScoredRecord());

    UIManager::Instance().OpenScoreAppUi();
    Play(0.5);
    Press("Close");
    EXPECT_TRUE(IsOpen(""));
    EXPECT_FALSE(rules.CheckUserScoredRecord());
    // 48 frames of an hour each. Closing the page has put the question off for no longer than
    // this.
    Play(2 * 24 * 3600, 3600);
    EXPECT_TRUE(rules.CheckUserScoredRecord());

    UIManager::Instance().OpenScoreAppUi();
    Play(0.5);
    Press("JumpToStore", 5);
    EXPECT_EQ(Gain(), 0u);
    LeaveAndComeBack();
    // The second time must not pay again: the gain stays at one reward.
    LeaveAndComeBack();
    EXPECT_TRUE(IsOpen(""));
    EXPECT_EQ(Gain(), ScoreAppSystem::Reward());
    Play(3 * 24 * 3600, 3600);
    EXPECT_FALSE(rules.CheckUserScoredRecord());
}

TEST_F(OlderRatings, LeaveNoRoomForTheOfferToLogIn) {
    UserDeviceLocalData::Instance().IsFirstEnterGame = false;
    PopWindowConfig::Instance().Init();
    Heard<FaceBookLoginPopEvent> offers;
    const auto comeHome = [&offers] {
        TovrelEventManager::instance().Raise(LoadSceneFinishedEvent{"Game", "MainMapNew"});
        // Empties the list as it counts, so a call returns its own offers and not those before.
        return std::exchange(offers.events, {}).size();
    };
    const std::size_t usual = comeHome();
    UserMachineData::Instance().TotalSpinCount = 1'000'000;
    // One offer fewer, written as a sum because the counts are unsigned.
    EXPECT_EQ(comeHome() + 1, usual);
}

TEST_F(OlderRatings, OfMachinesArePaidAndThenRest) {
    using namespace MachineCommentHelper;
    Heard<MachineGotFiveStarEvent> fives;
    const MapSettingConfig& settings = MapSettingConfig::Instance();
    for (const char* star : {"Stars/4", "Stars/5"}) {
        EXPECT_FALSE(IsInMinInterval());
        UIManager::Instance().OpenMachineCommentUI();
        Play(0.5);
        EXPECT_THROW(Press("Submit"), std::runtime_error) << "first the stars";
        Press(star);
        Press("Submit");
        EXPECT_TRUE(IsOpen(""));
        EXPECT_TRUE(IsInMinInterval());
        // The setting is in minutes. Once it has passed, the second round may begin.
        Play(settings.Read("MachineComment_MinInterval", 0) * 60, 60);
    }
    EXPECT_EQ(Gain(), 2 * settings.Read("MachineComment_RewardVal", std::uint64_t{0}));
    // Both ratings are paid, but four stars raise no event.
    EXPECT_EQ(fives.events.size(), 1u);

    UserDeviceLocalData& device = UserDeviceLocalData::Instance();
    device.FirstEnterGameTime = NetworkTimeHelper::Instance().GetNowTime();
    device.MachineCommentTimesToday = settings.Read("MachineComment_TimesTopLimitPerDay", 0) + 1;
    EXPECT_TRUE(DoesExceedTimesLimitBerDay());
    EXPECT_TRUE(IsInNewNoCommentPeriod());
    Play(3 * 24 * 3600, 3600);
    EXPECT_FALSE(DoesExceedTimesLimitBerDay());
    EXPECT_FALSE(IsInNewNoCommentPeriod());

    // A default time stands for a player who hasn't refused yet; Close then counts as a refusal.
    device.LastRefuseMachineCommentTime = DateTime();
    EXPECT_FALSE(IsInDayInterval());
    UIManager::Instance().OpenMachineCommentUI();
    Play(0.5);
    Press("Close");
    EXPECT_TRUE(IsInDayInterval());
}

} // namespace
