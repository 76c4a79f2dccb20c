/*
 * Presses the buttons of the mission window and checks what is paid, shown and kept. The fixture
 * starts the missions from its own bundle and opens the window on the daily page; tests then mark
 * missions as finished directly instead of playing rounds. Gain tells what the player has won
 * since the start, so the expected sums grow through a test. Play moves time on, which matters
 * because payments, flights and bubbles take a while and hold back further touches.
 */
#include "assets/AssetManager.h"
#include "engine/view/Text.h"
#include "engine/widgets/Layout.h"
#include "missions/MissionController.h"
#include "missions/window/MissionCollectAnimaView.h"
#include "missions/window/MissionView.h"
#include "missions/window/PassAnim.h"
#include "missions/window/PassScoreFlyItem.h"
#include "missions/window/RewardsHelper.h"
#include "progress/rules/RewardsManager.h"
#include "tests/WindowGame.h"
#include "tests/missions/MissionBundle.h"
#include "utility/StringUtility.h"

namespace {

struct MissionWindow : WindowGame {
    MissionWindow() {
        // Local, since the game reads the written file and not this object.
        MissionBundle bundle;
        for (int weekday = 1; weekday <= 7; ++weekday)
            bundle.Add(10 * weekday, MissionType::Spin, 1, 1, weekday).Credits = 7;
        // Both are in chain 11, so mission 2 takes the place of mission 1 when that is collected.
        for (int id : {1, 2})
            bundle.Add(id, MissionType::Spin, 1, 2, 11).Credits = 100;
        for (NewMissionData& mission : bundle.missions)
            mission.MissionScore = 10;
        for (int group : {1, 2}) {
            NewMissionTargetData& target = bundle.targets.emplace_back();
            target.ID = target.Group = group;
            // Equal to the score of a single mission, so one collection is enough to reach the
            // target of its group.
            target.Score = 10;
            target.Reward = 101; // credits
        }
        world.application.contentFolder = BUILD_FOLDER "/content";
        AssetManager::Instance().OpenSources();
        bundle.Write(world.application.dataFolder);
        missions.Init();
        // The controller and its window build on the missions, so they come after missions.Init().
        MissionController::Instance().Init();
        MissionController::Instance().PopMissionWindow(MissionFreshType::Daily);
        Play(0.5);
    }
    // Sets the state on the open mission alone; no progress is made, and a following Init does not
    // find it finished.
    void Finish(MissionFreshType type) const {
        missions.GetMissionListByType(type).front()->SetState(MissionState::Finish);
    }

    MissionManager& missions = MissionManager::Instance();
    // Member initializers run before the constructor's body, so the reward is looked up before the
    // content folder is set there.
    const std::uint64_t gift =
        static_cast<std::uint64_t>(RewardsManager::Instance().GetRewardsById(101).front().RewardValue);
};

TEST_F(MissionWindow, PaysWhatItShows) {
    Finish(MissionFreshType::Daily);
    Press("Collect");
    // The first button only opens the reward window; the 7 credits come with the button in that
    // one.
    EXPECT_EQ(Gain(), 0u);
    Press("DailyMissionRewardWindow/Collect");
    EXPECT_EQ(Gain(), 7u);
    Press("GainRewardWindow/Collect"); // the score has reached it
    // Collecting the mission brought a score of 10, which reaches the daily target and opens its
    // window at once.
    EXPECT_EQ(Gain(), 7 + gift);
    Play(3);

    Press("Week");
    Finish(MissionFreshType::Weekly);
    Press("1/Collect");
    Play(5); // until all is shown
    // 7 from the day, 100 from the week and one gift. The weekly target has to be claimed by hand,
    // so its gift is still missing.
    EXPECT_EQ(Gain(), 107 + gift);
    Press("Claim");
    Press("GainRewardWindow/Collect");
    EXPECT_EQ(Gain(), 107 + 2 * gift);
    EXPECT_EQ(missions.GetMissionListByType(MissionFreshType::Weekly).front()->GetId(), 2);
}

TEST_F(MissionWindow, TakesTouchesAgainWhenOtherMissionsComeInTheMiddleOfACollection) {
    Press("Week");
    Finish(MissionFreshType::Weekly);
    Press("1/Collect");
    // Falls in the middle of the animation, whose mission objects are replaced. The window must
    // still end its show and accept touches afterwards.
    missions.Init(); // the player's data were loaded
    Play(5);
    Finish(MissionFreshType::Weekly);
    Press("1/Collect");
    // Two weekly missions of 100 each: the first was paid before the reload, the second after it.
    EXPECT_EQ(Gain(), 200u);

    PressBack();
    EXPECT_TRUE(MissionController::Instance().GetMissionView()) << "it is still showing what was collected";
    Play(5);
    PressBack();
    EXPECT_FALSE(MissionController::Instance().GetMissionView());
    MissionController::Instance().PopMissionWindow(MissionFreshType::Daily);
    Finish(MissionFreshType::Daily);
    Play(0.5);
    Press("Collect");
    missions.Init(); // what was done there is gone
    // The finished state was lost with Init, so the button of the window that is still open must
    // not pay the 7 credits.
    Press("DailyMissionRewardWindow/Collect");
    EXPECT_EQ(Gain(), 200u);
}

TEST_F(MissionWindow, TellsForAWhileWhatATargetBrings) {
    MissionView& window = *MissionController::Instance().GetMissionView();
    engine::Node& bubble = *window.GetNode().Find("Frame/Tasks/Bubble");
    const auto text = [&bubble] { return bubble.Find("Panel/Text")->Get<engine::Text>()->text; };
    NewMissionTargetData target;
    target.Reward = 101; // credits
    // Shown as $4.99, so the label rounds a price up to the next one that ends in .99. With a
    // price set, the plain reward shows that instead of its credits.
    target.Price = 4.5f;
    target.ExpensiveReward = 605;
    window.ShowRewardBubble(target, /*expansive=*/false, /*isLimited=*/false, {});
    EXPECT_EQ(text(), "$4.99");
    Play(4);
    window.ShowRewardBubble(target, /*expansive=*/true, /*isLimited=*/false, {});
    EXPECT_EQ(text(), "1 HOUR DOUBLE XP");
    Play(4);
    // Eight seconds after the first bubble but four after the second, so the second call must have
    // restarted the time. At 5.5 seconds it is gone.
    EXPECT_TRUE(bubble.IsActive()) << "its time begins anew";
    Play(1.5);
    EXPECT_FALSE(bubble.IsActive());

    target.LimitedReward = 605;
    // The limited reward goes before the price, which is still set on this target.
    window.ShowRewardBubble(target, /*expansive=*/false, /*isLimited=*/true, {});
    EXPECT_EQ(text(), "1 HOUR DOUBLE XP");
}

TEST_F(MissionWindow, KeepsItsPageForTheSeasonAndForTheNextTime) {
    // Returns whether the daily page shows, and the title. It also checks that exactly one of the
    // two pages is active.
    const auto page = [] {
        engine::Node& window = MissionController::Instance().GetMissionView()->GetNode();
        const bool isDaily = window.FindDeep("Daily")->IsActive();
        EXPECT_NE(isDaily, window.FindDeep("Weekly")->IsActive());
        return std::pair(isDaily, window.Find("Frame/Title")->Get<engine::Text>()->text);
    };
    EXPECT_EQ(page(), std::pair(true, std::string("DAILY MISSIONS")));
    Press("Week");
    EXPECT_EQ(page(), std::pair(false, std::string("WEEKLY MISSIONS")));
    PressBack();
    MissionController::Instance().PopMissionWindow(MissionFreshType::Pass);
    // The window was closed on the weekly page. Opened for the season, it changes its title but
    // keeps that page instead of going back to the daily one.
    EXPECT_EQ(page(), std::pair(false, std::string("SEASON")));

    MissionController::Instance().GetMissionView()->OnTabClick(static_cast<int>(MissionFreshType::Active));
    EXPECT_EQ(page().second, "SEASON") << "no such event is open";
    Play(0.5);
    Press("Tasks/Tip");
}

TEST_F(MissionWindow, LetsAMomentPassBetweenTwoCollections) {
    Finish(MissionFreshType::Daily);
    Press("Collect");
    Press("DailyMissionRewardWindow/Collect");
    Press("GainRewardWindow/Collect"); // the score has reached it
    const std::uint64_t before = Gain();
    Press("Week");
    Finish(MissionFreshType::Weekly);
    Press("1/Collect");
    // The press comes too soon after the daily collection and is ignored; the same button pays
    // once three seconds have passed.
    EXPECT_EQ(Gain(), before);
    Play(3);
    Press("1/Collect");
    EXPECT_EQ(Gain(), before + 100);
}

TEST_F(MissionWindow, HasRoomForThePrizesOfTheHighestLevels) {
    engine::Content shipped; // instead of what the other tests play
    // Looks in the event's bundle first and falls back to the usual content. The old reader is
    // captured by value, so the lambda has its own copy to call.
    shipped.SetReader([own = world.content.GetReader(),
                       event = engine::Content::From(engine::Bundle::Open(
                           BUILD_FOLDER "/content/server/events/Android/new_mission1"))](const auto& path) {
        auto file = event(path);
        return file ? file : own(path);
    });
    const auto sheet = shipped.Load<NewMissionSheet>("Excels/NewMission/NewMissionSetting_NewMission.tsv");
    // Takes the largest prize from the real table, so the check follows when the prizes grow. An
    // empty table would not do, as max needs at least one row.
    const auto highest = std::ranges::max(sheet->DataArray, {}, &NewMissionData::Credits).Credits;
    for (const char* page : {"Daily", "Weekly"}) {
        if (page == std::string("Weekly"))
            Press("Week");
        engine::Node& window = MissionController::Instance().GetMissionView()->GetNode();
        engine::Node& prize = *window.FindDeep(page)->FindDeep("Prize/Row");
        prize.Find("Credits")->Get<engine::Text>()->text =
            StringUtility::FormatNumberStringWithComma(static_cast<std::uint64_t>(highest));
        // The layout needs a moment to measure the new text before its width is compared.
        Play(0.1);
        EXPECT_LE(prize.Get<engine::Layout>()->Needed().x, prize.Size().x) << page;
    }
}

TEST_F(MissionWindow, DarkensTheWholeScreenHoweverLargeItIsItself) {
    MissionView& window = *MissionController::Instance().GetMissionView();
    engine::Node& frame = *window.GetNode().Find("Frame");
    const engine::Node& black = *frame.Find("Tasks/Black");
    window.BlackIn();
    for (const float scale : {1.0f, 0.5f}) {
        // Black is a child of the frame and shrinks with it: at 0.5 it must be twice as large in
        // its own units to cover the same area.
        frame.SetScale({scale, scale, 1});
        Play(0.5);
        // Corners are taken from the middle of the node and carried into the world, whose origin
        // is the middle of the screen. Hence the comparison with plus and minus half its size.
        const engine::Rect covered = black.ToWorld().Bounds({black.Size() * -0.5f, black.Size() * 0.5f});
        const engine::Vec2 screen = world.Size() * 0.5f;
        EXPECT_TRUE(covered.min.x <= -screen.x && covered.max.x >= screen.x) << covered.min.x;
        EXPECT_TRUE(covered.min.y <= -screen.y && covered.max.y >= screen.y) << covered.min.y;
    }
}

TEST_F(MissionWindow, SaysWhatEachRewardIs) {
    engine::Node& row =
        *engine::Node::Create("Row", &MissionController::Instance().GetMissionView()->GetNode());
    // Returns the text of the item just added. The number of children tells whether one was added
    // at all; without this check an unsupported reward would return the text of the one before.
    const auto show = [&row](RewardType type, std::int64_t value) {
        const std::size_t count = row.Children().size();
        RewardNode reward;
        reward.RewardType = type;
        reward.RewardValue = value;
        reward.ShowedPrice = "4.99";
        RewardsHelper::CreateRewardItem(reward, row);
        return row.Children().size() == count
            ? ""
            : row.Children().back()->Find("Text")->Get<engine::Text>()->text;
    };
    EXPECT_EQ(show(RewardType::Credits, 1234), "1,234");
    EXPECT_EQ(row.FindDeep("Price")->Get<engine::Text>()->text, "WORTH $4.99");
    EXPECT_EQ(show(RewardType::ExpBoostBuff, 24), "24 hrs");
    EXPECT_EQ(show(RewardType::ExpBoostBuff, 1), "1 hr");
    EXPECT_EQ(show(RewardType::VipExp, 500), "500 points");
    EXPECT_EQ(show(RewardType::ClubPoints, 12'500), "X 12,500");
    EXPECT_EQ(show(RewardType::CollectCardFranticWild, 1), "Frantic Wild Card");
    EXPECT_EQ(show(RewardType::LuckyCount, 5), "") << "nobody is told";
}

TEST_F(MissionWindow, ScoreBurstsAndTellsOnceWhenItArrives) {
    engine::Node& node = MissionController::Instance().GetMissionView()->GetNode();
    auto* burst = engine::Node::Create("Burst", &node)->Add<MissionCollectAnimaView>();
    // Two icons are the least, even for a count of 0 or 1; from there on it is one for each.
    for (const auto& [count, icons] : {std::pair(0, 2u), {1, 2u}, {2, 2u}, {7, 7u}}) {
        int first = 0, ends = 0;
        // The callbacks hold references to locals of this pass, so both must have run before it
        // ends, as the checks below confirm.
        burst->PlayScoreFlyAnima(
            "", count, {}, {300, 200}, [&first] { ++first; }, [&ends] { ++ends; });
        EXPECT_EQ(burst->GetNode().Children().size(), icons);
        // The first icon lands after 1.0 second and the last at 1.3. So 1.15 falls between the two
        // callbacks, and 1.45 after both.
        Play(1.15); // of 0.35 + 0.15 + 0.5, and 0.3 more for the last one
        EXPECT_EQ(std::pair(first, ends), std::pair(1, 0));
        Play(0.3);
        EXPECT_EQ(std::pair(first, ends), std::pair(1, 1));
        EXPECT_TRUE(burst->GetNode().Children().empty());
    }
}

TEST_F(MissionWindow, StarsFlyLongerFromFurtherAway) {
    engine::Node& window = MissionController::Instance().GetMissionView()->GetNode();
    auto* star = window.FindDeep("Pass/Star")->Get<PassScoreFlyItem>();
    star->GetNode().SetParent(&window); // the season's panel is hidden
    star->GetNode().SetActive(true);
    // Times grow more slowly than ways: 2,000 is eight times as far as 250 but takes less than
    // twice as long. The flight must still run 0.05 seconds before its time and be over 0.05
    // seconds after it.
    for (const auto& [way, seconds] : {std::pair(250.0f, 0.9), {800.0f, 1.25}, {2000.0f, 1.6}}) {
        const engine::StepHandle flight = star->Start(star->Fly({-way, 0}, {}));
        Play(seconds - 0.05);
        EXPECT_TRUE(flight.IsRunning()) << way;
        Play(0.1);
        EXPECT_FALSE(flight.IsRunning()) << way;
    }
}

TEST(PassAnim, NeverMovesNeighboursTogether) {
    // There is no fixture here, so the test clears the singletons itself before it makes its
    // world.
    Singletons::Reset();
    const engine::World world;
    // Compares 49 pairs of neighbours, from 0 and 1 to 48 and 49. Only equal delays are forbidden;
    // close ones pass.
    for (int item = 0; item < 49; ++item) {
        const double delay = PassAnim::Instance().Random(item, PassAnim::kLock);
        EXPECT_NE(delay, PassAnim::Instance().Random(item + 1, PassAnim::kLock)) << item;
        EXPECT_LE(delay, 0.4);
    }
}

} // namespace
