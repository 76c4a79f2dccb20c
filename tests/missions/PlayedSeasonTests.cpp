/*
 * Plays a whole season day by day, with a new visit to the game for each, and checks scores,
 * credits, rewards and the chest's mail against the tables. Schedule gives the dates, and a
 * ScoreKeeper made in each visit adds up what collected missions should bring. The totals outlive
 * the visits, so each new day also checks what the game saved and loaded. Some days have no
 * server, and the run goes on into the next season to see the chest paid and a waiting purchase
 * used.
 */
#include "assets/ActivityAssetManager.h"
#include "events/ProgressEvents.h"
#include "framework/UIUtility.h"
#include "missions/rules/MissionManager.h"
#include "missions/rules/PassManager.h"
#include "progress/rules/UnLockSystemController.h"
#include "progress/rules/UserLevelSystem.h"
#include "tables/ActivityData.h"
#include "tables/IAPCatalogData.h"
#include "tests/LongRun.h"
#include "tests/ReadTexts.h"
#include "tests/Visit.h"
#include "utility/TimeUtility.h"

#include <gtest/gtest.h>

#include <cstdio>

namespace {

constexpr int kSeason = 2101;

std::vector<ActivityData> Schedule(std::int64_t begin, int days) {
    std::vector<ActivityData> rows(3);
    rows[0].ID = 1;
    rows[0].Type = ActivityType::NewMission;
    rows[0].BundleName = "new_mission1";
    rows[0].StartDate = begin;
    rows[0].EndDate = begin + 100 * kDay;
    for (int season = 0; season < 2; ++season) {
        ActivityData& row = rows[season + 1];
        row.ID = kSeason + season;
        row.Type = ActivityType::Pass;
        // The seasons follow each other without a gap: with 3 days, the first covers days 0 to 2
        // and the second days 3 to 5.
        row.StartDate = begin + season * days * kDay;
        row.EndDate = row.StartDate + days * kDay;
    }
    return rows;
}

// What the missions that were collected bring by their table.
struct Scores {
    std::uint64_t daily = 0, weekly = 0, season = 0;
    // Lets the tests compare all three at once; the operator<< below makes a failure show the
    // numbers.
    bool operator==(const Scores&) const = default;
};

Scores ReadScores() {
    const MissionManager& missions = MissionManager::Instance();
    return {
        missions.GetScore(MissionFreshType::Daily),
        missions.GetScore(MissionFreshType::Weekly),
        missions.GetScore(MissionFreshType::Pass)};
}

std::ostream& operator<<(std::ostream& out, const Scores& scores) {
    return out << scores.daily << ' ' << scores.weekly << ' ' << scores.season;
}

// Adds what each collected mission brings, whether it was touched in the window or not.
struct ScoreKeeper : engine::Object {
    explicit ScoreKeeper(Scores& scores) : scores(scores) {
        TovrelEventManager::instance().AddListener(this, &ScoreKeeper::Add);
    }
    void Add(const MissionCollectEvent& event) {
        // The ID must be in the sheet, since the result isn't compared with the end.
        const auto row = std::ranges::find(rows->DataArray, event.MissionId, &NewMissionData::Id);
        (row->Group == 1 ? scores.daily : scores.weekly) += static_cast<std::uint64_t>(row->MissionScore);
        // Without an open season a mission still counts for its day or week, but brings the season
        // nothing.
        if (PassManager::Instance().IsPassOpen())
            scores.season += static_cast<std::uint64_t>(row->PassScore);
        ++collected;
    }

    // Refers to the totals of the test, which must outlive this object; the count below starts
    // again at each visit.
    Scores& scores;
    int collected = 0;
    const std::shared_ptr<const NewMissionSheet> rows =
        RemoteAssetManager::Instance().LoadAssetFromAssetBundle<NewMissionSheet>(
            "new_mission1", "NewMissionSetting_NewMission");
};

const Mission* FindDoneMission() {
    for (const MissionFreshType type : {MissionFreshType::Daily, MissionFreshType::Weekly}) {
        for (const Mission* mission : MissionManager::Instance().GetMissionListByType(type)) {
            if (mission->GetState() == MissionState::Finish)
                return mission;
        }
    }
    return nullptr;
}

// One after the other: the next of a chain opens with it.
void CollectMissions() {
    MissionManager& missions = MissionManager::Instance();
    // Searches again after each one, because collecting can change the lists. The loop ends when
    // no daily or weekly mission is left in the Finish state.
    while (const Mission* mission = FindDoneMission()) {
        const MissionColumns& row = mission->GetMissionData();
        // Worked out before the reward is taken: the credits held now, those of the row and, for a
        // daily mission, the returned cost.
        const std::uint64_t credits = CreditsManager::Instance().Credits() +
            static_cast<std::uint64_t>(row.Credits) +
            (row.Group == 1 ? missions.GetDailyMissionCostReturnReward() : 0);
        // This has to be an ASSERT: a mission that can't be collected would stay finished, and the
        // loop would find it forever.
        ASSERT_TRUE(missions.TryCollectMissionReward(row.Id));
        EXPECT_EQ(CreditsManager::Instance().Credits(), credits) << row.Id;
    }
}

// Of the season's track. Returns how many there were.
std::size_t CollectRewards() {
    const MissionGroup* season = MissionManager::Instance().GetGroupByType(MissionFreshType::Pass);
    std::vector<MissionTargetRewardData> all;
    for (const NewMissionTargetData* target : season->MissionTargets()) {
        all.push_back({target, false});
        all.push_back({target, true});
    }
    // Adds up only the rewards in credits and compares the balance with that. Then the same list
    // is handed in again, and it must give nothing.
    std::uint64_t credits = CreditsManager::Instance().Credits();
    const std::vector<RewardNode> rewards = MissionManager::Instance().CollectTargets(all);
    for (const RewardNode& reward : rewards) {
        if (reward.RewardType == RewardType::Credits)
            credits += static_cast<std::uint64_t>(reward.RewardValue);
    }
    EXPECT_EQ(CreditsManager::Instance().Credits(), credits);
    EXPECT_TRUE(MissionManager::Instance().CollectTargets(all).empty()) << "they came once more";
    return rewards.size();
}

std::vector<std::uint64_t> ChestMails() {
    std::vector<std::uint64_t> credits;
    for (const MailInfor& mail : *UserBasicData::Instance().MailInforList) {
        if (mail.MailTextKey == "pass_final_reward")
            credits.push_back(mail.Bonus);
    }
    return credits;
}

// The season has so many days, and the player goes on for three more. In the end he buys levels until the
// chest is full; those that it can't take any more wait for the next season. A longer run tells how far he
// comes:
//   tools/seasons
TEST(PlayedSeason, BringsWhatItsTablesSay) {
    // Needs at least 3. With fewer, the day before the last two is never reached or is day 0,
    // whose branch comes first, and the loop that fills the chest doesn't run.
    const int days = TimesOr("DAYS", 3);
    const std::string folder = testing::TempDir() + "season/";
    std::filesystem::remove_all(folder);
    std::filesystem::create_directories(folder + "server");
    const std::int64_t now = std::time(nullptr);
    // Unix time began on a Thursday, so cutting off the rest of the week gives a Thursday at
    // midnight UTC. Eleven days later is a Monday, always more than four days ahead of now.
    const std::int64_t first = now - now % (7 * kDay) + 11 * kDay; // a Monday: it asks for 30 spins
    const ServedEvents events(Schedule(first, days));
    const TestServer server(folder + "server", events.name);
    Scores scores;
    std::uint64_t chest = 0;
    std::size_t rewards = 0;
    bool knowsMissions = false;
    std::int64_t lastMissions = first; // when he had some
    for (int day = 0; day < days + 3; ++day) {
        const testing::ScopedTrace trace(__FILE__, __LINE__, "day " + std::to_string(day));
        const std::int64_t time = first + day * kDay + 9 * 3600;
        // Every seventh day, from day 5 on, has no server, nor have the season's last day and the
        // first of the next. With 28 days these are 5, 12, 19, 27 and 28; day 26 would be one too,
        // but it is needed to fill the chest.
        const bool isOnline = day < days - 2 ? day % 7 != 5 : day != days - 1 && day != days;
        // Shifts the server's clock from the real time to that of the visit, so both sides agree
        // on the day.
        server.Control(R"({"clock": )" + std::to_string(time - std::time(nullptr)) + "}");
        const std::uint64_t all = ~std::uint64_t{0};
        const std::uint64_t quest = std::uint64_t{1} << static_cast<int>(SystemType::UnlockQuest);
        Visit game(
            folder + "player",
            isOnline ? server.Address() : "http://127.0.0.1:1/",
            time,
            knowsMissions ? all : all & ~quest);
        PassManager& pass = PassManager::Instance();
        ASSERT_EQ(MissionManager::Instance().Inited(), isOnline);
        const ScoreKeeper keeper(scores);
        // Both scores start again with a new week. The date of the last visit moves only when
        // there is a server, so a week that begins without one is noticed at the next visit that
        // has one.
        if (isOnline &&
            !TimeUtility::IsSameWeek(
                static_cast<std::uint64_t>(std::exchange(lastMissions, time)),
                static_cast<std::uint64_t>(time)))
            scores.daily = scores.weekly = 0;
        if (day == days + 1) { // the first visit in the next season that finds a server
            EXPECT_FALSE(pass.HasPass());
            const MissionGroup& season = *MissionManager::Instance().GetGroupByType(MissionFreshType::Pass);
            // The last purchase of ten levels found the chest full and waited. It is used now, so
            // the new season starts at the score of its tenth target.
            scores.season =
                static_cast<std::uint64_t>(season.MissionTargets()[9]->Score); // paid for in the last
        }
        // No mail until day days + 1, the first visit with a server after the end, and from then
        // on exactly one with the chest's last value.
        EXPECT_EQ(ChestMails(), std::vector<std::uint64_t>(day > days ? 1 : 0, chest));
        EXPECT_EQ(ReadScores(), scores);

        CreditsManager::Instance().SetCredits(1'000'000'000); // he never runs out of them
        game.EnterMachine();
        const auto askForMissions = [&game] {
            game.Tap("MissionsLocked");
            return ReadTexts(*UIUtility::FindObj("MissionsLocked/Bubble"));
        };
        if (day == 0) {
            EXPECT_EQ(askForMissions(), "REACH LV.5\nTO UNLOCK|");
        }
        // A fixed number of spins, and more if needed on the first day, until level 5 opens the
        // missions.
        for (int round = 0;
             round < (day == 0 ? 120 : 40) || (!knowsMissions && UserLevelSystem::Instance().Level() < 5);
             ++round)
            game.Spin();
        if (day == 0) {
            EXPECT_EQ(askForMissions(), "MISSIONS WAIT\nIN THE LOBBY|");
        }
        game.GoToLobby();
        if (!knowsMissions) {
            knowsMissions = UnLockSystemController::Instance().IsGuidedSystem(SystemType::UnlockQuest);
            EXPECT_TRUE(knowsMissions);
            EXPECT_GT(std::ranges::count(game.openings, "MissionWindow", &Opening::window), 0);
        }
        CollectMissions();
        EXPECT_TRUE(day > 0 || keeper.collected > 0);
        EXPECT_EQ(ReadScores(), scores);

        if (isOnline && pass.IsPassOpen() && day < days) {
            if (!pass.HasPass()) {
                game.Buy(pass.GetPassBuyIAPCateGoryData(pass.CurrentPassStage())->ID);
                EXPECT_TRUE(pass.HasPass());
            }
            // Takes the new score from the game, as the tables of missions don't know of
            // purchases. False means that the score didn't rise and the payment waits.
            const auto buyTenLevels = [&] {
                const std::uint64_t before = scores.season;
                game.Buy(pass.GetPassLevelIAPCateGoryData(10)->ID);
                scores.season = ReadScores().season;
                return scores.season > before;
            };
            if (day == 0) {
                EXPECT_TRUE(buyTenLevels());
            } else if (day == days - 2) { // how often he can depends on his missions
                // The last round buys ten levels that find no room; that payment is the one the
                // next season starts with.
                while (buyTenLevels()) {
                }
                EXPECT_EQ(pass.GetNextExtraTargetLevel(), -1) << "the chest isn't full";
            }
            // After the purchases, so that the targets they reached are collected in the same
            // visit, free and paid.
            rewards += CollectRewards();
            const auto& stage = *pass.GetPassStageData(pass.CurrentPassStage());
            chest = pass.PassFinalReward();
            EXPECT_EQ(
                chest,
                static_cast<std::uint64_t>(
                    pass.GetExtraTargetDataByLevel(pass.GetCurrentExtraTargetLevel())->Credits *
                    stage.BoxRatio));
        }
        if (days > 3)
            std::printf(
                "day %2d%s: level %d, %d missions collected, scores %llu, %llu and %llu, the chest holds %llu\n",
                day + 1,
                isOnline ? "" : " without a server",
                static_cast<int>(UserLevelSystem::Instance().Level()),
                keeper.collected,
                static_cast<unsigned long long>(scores.daily),
                static_cast<unsigned long long>(scores.weekly),
                static_cast<unsigned long long>(scores.season),
                static_cast<unsigned long long>(chest));
    }
    // A season of up to 9 days is played fast enough for both limited offers, a longer one for
    // just one.
    const std::size_t limited = days > 9 ? 1 : 2; // levels with more to give that were reached in their week
    // 30 targets, each with a free and a paid reward, and the same pair again for each offer that
    // was met: 64 in the default run of 3 days, 62 in one of more than 9.
    EXPECT_EQ(rewards, 2 * (30 + limited));
    EXPECT_GT(chest, 0u);
}

} // namespace
