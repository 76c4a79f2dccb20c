#include "lobby/GuideCommentManager.h"

#include "engine/core/Bundle.h"
#include "engine/core/Node.h"
#include "events/SceneEvents.h"
#include "shell/PressSpot.h"
#include "shell/windows/PopWindowManager.h"
#include "shell/windows/WindowManager.h"
#include "tests/PopViews.h"
#include "tests/TestGame.h"
#include "userdata/CreditsManager.h"
#include "userdata/UserBasicData.h"

#include <gtest/gtest.h>

using namespace engine;

namespace {

struct Ratings : testing::Test, TestGame {
    Ratings() {
        world.content.SetReader(Content::From(Bundle::Open(BUILD_FOLDER "/content/resources.bundle")));
        BringPopViews(world);
        world.scenes.Open("MainMapNew");
        Play(0.5);
        WindowManager::Instance().ClearAllWindows();
        world.application.onOpenPage.Add(&pages, [this](const std::string&) { ++pageCount; });
        firstCredits = CreditsManager::Instance().Credits();
    }

    static bool Ask() { return PopWindowManager::Instance()->TryPopWindowWhenSpecialWinEffectQuit(); }
    void Press(const char* control, int times = 1) {
        for (int i = 0; i < times; ++i) {
            const PressSpot spot = FindPressSpot(control, PressKind::Tap);
            const Vec2 finger = spot.node->ToWorld().Apply(spot.place);
            world.input.Press(finger);
            Play(0.05);
            world.input.Release(finger);
            Play(0.05);
        }
        Play(0.5); // until windows have come and gone
    }
    void GoToTheStoreAndBack() {
        world.input.Pause();
        world.Frame(0);
        world.input.Resume();
        Play(0.5);
    }
    bool IsOpen(const char* window) const { return world.status.Is("window", window); }
    std::uint64_t PaidTimes() const {
        return (CreditsManager::Instance().Credits() - firstCredits) / GuideCommentManager::Reward();
    }

    Object pages;
    int pageCount = 0;
    std::uint64_t firstCredits = 0;
};

TEST_F(Ratings, ArePaidOnceForEachQuestionAndOnceForEachMail) {
    ASSERT_TRUE(Ask());
    Play(0.5);
    Press("Yes");
    Press("Rate", 5);
    EXPECT_EQ(PaidTimes(), 1u);
    GoToTheStoreAndBack();
    EXPECT_TRUE(IsOpen("GuideRateUs"));
    Press("Again", 5);
    EXPECT_EQ(PaidTimes(), 1u);
    EXPECT_EQ(pageCount, 10) << "the player may look at it again";

    Press("Later");
    EXPECT_TRUE(IsOpen(""));
    const auto& mails = *UserBasicData::Instance().MailInforList;
    ASSERT_EQ(mails.size(), 1u);
    EXPECT_EQ(mails[0].Bonus, GuideCommentManager::Reward());
    GuideCommentManager& rules = GuideCommentManager::Instance();
    EXPECT_TRUE(rules.IfRateUsMailOnLoad());
    for (int i = 0; i < 5; ++i)
        rules.JumpToStoreScorePage();
    EXPECT_EQ(PaidTimes(), 2u);
    EXPECT_FALSE(rules.IfRateUsMailOnLoad());
}

TEST_F(Ratings, AreAskedForOnceInASceneUntilThePlayerTellsMore) {
    ASSERT_TRUE(Ask());
    EXPECT_FALSE(Ask()) << "the window waits for its turn";
    Play(0.5);
    Press("No");
    EXPECT_TRUE(IsOpen("GuideOpenFeedBack"));
    Press("Never");
    EXPECT_TRUE(IsOpen(""));
    EXPECT_FALSE(Ask());
    const auto goOn = [] { TovrelEventManager::instance().Raise(LoadSceneFinishedEvent{"Game", "Game"}); };
    goOn();
    ASSERT_TRUE(Ask()) << "never is not the last word";
    Play(0.5);
    Press("Close");
    Press("Go");
    EXPECT_TRUE(IsOpen("feedback"));
    goOn();
    EXPECT_FALSE(Ask());
    world.clock.SetUtc(world.clock.Utc() + 24 * 3600 * 1000);
    EXPECT_TRUE(Ask());
}

} // namespace
