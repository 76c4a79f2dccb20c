/*
 * Follows the question for a rating from the first window to the store, the feedback form or the
 * mail that reminds the player. The tests press through the windows and check that rewards are
 * paid once however often a button is pressed, and that the question returns only when it may.
 */
#include "lobby/feedback/GuideCommentManager.h"

#include "events/SceneEvents.h"
#include "lobby/rules/ScoreAppSystem.h"
#include "tests/WindowGame.h"
#include "ui/windows/PopWindowManager.h"
#include "userdata/UserBasicData.h"

namespace {

struct Ratings : WindowGame {
    static bool Ask() { return PopWindowManager::Instance()->TryPopWindowWhenSpecialWinEffectQuit(); }
    // Whole rewards in what was gained; the division drops a remainder.
    std::uint64_t PaidTimes() const { return Gain() / ScoreAppSystem::Reward(); }
};

TEST_F(Ratings, ArePaidOnceForEachQuestionAndOnceForEachMail) {
    ASSERT_TRUE(Ask());
    Play(0.5);
    Press("Yes");
    // Five quick presses open five pages but pay once. Five more on Again make ten pages and still
    // one reward.
    Press("Rate", 5);
    EXPECT_EQ(PaidTimes(), 1u);
    LeaveAndComeBack();
    EXPECT_TRUE(IsOpen("GuideRateUs"));
    Press("Again", 5);
    EXPECT_EQ(PaidTimes(), 1u);
    EXPECT_EQ(pages.size(), 10u) << "the player may look at it again";

    Press("Later");
    EXPECT_TRUE(IsOpen(""));
    const auto& mails = *UserBasicData::Instance().MailInforList;
    ASSERT_EQ(mails.size(), 1u);
    EXPECT_EQ(mails[0].Bonus, ScoreAppSystem::Reward());
    GuideCommentManager& rules = GuideCommentManager::Instance();
    EXPECT_TRUE(rules.IfRateUsMailOnLoad());
    // The mail pays separately from the window, so five visits to the store bring the total to two
    // rewards, and the mail is used up.
    for (int i = 0; i < 5; ++i)
        rules.JumpToStoreScorePage();
    EXPECT_EQ(PaidTimes(), 2u);
    EXPECT_FALSE(rules.IfRateUsMailOnLoad());
}

TEST_F(Ratings, LetThePlayerGoHoweverQuickHeWas) {
    ASSERT_TRUE(Ask());
    Play(0.1);
    Press("Yes"); // while the window still comes in
    PressBack();
    EXPECT_TRUE(IsOpen("GuideOpenFeedBack"));
    PressBack();
    EXPECT_TRUE(IsOpen(""));
    PopWindowManager::Instance()->DoPopGuideRateUs();
    Play(0.5);
    // Going back without an answer closes the window and still leaves the mail.
    PressBack();
    EXPECT_TRUE(IsOpen(""));
    EXPECT_TRUE(GuideCommentManager::Instance().IfRateUsMailOnLoad()) << "a mail reminds him";
}

TEST_F(Ratings, AreAskedForOnceInASceneUntilThePlayerTellsMore) {
    ASSERT_TRUE(Ask());
    EXPECT_FALSE(Ask());
    Play(0.5);
    Press("No");
    EXPECT_TRUE(IsOpen("GuideOpenFeedBack"));
    Press("Never");
    EXPECT_TRUE(IsOpen(""));
    EXPECT_FALSE(Ask());
    // Stands for entering another scene, after which the question may come again.
    const auto goOn = [] { TovrelEventManager::instance().Raise(LoadSceneFinishedEvent{"Game", "Game"}); };
    goOn();
    ASSERT_TRUE(Ask()) << "never is not the last word";
    Play(0.5);
    Press("Close");
    Press("Go");
    EXPECT_TRUE(IsOpen("feedback"));
    // Once the player has gone on to the feedback form, a new scene is no longer enough; a day has
    // to pass.
    goOn();
    EXPECT_FALSE(Ask());
    world.clock.SetUtc(world.clock.Utc() + 24 * 3600 * 1000);
    EXPECT_TRUE(Ask());
}

} // namespace
