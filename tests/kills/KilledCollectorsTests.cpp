/*
 * Plays missions and passes over many short seasons with kills in between, and checks credits,
 * scores, levels and purchases against books of its own. The game's record starts anew with each
 * week and season, so Wait writes the old figures into a file before it lets time pass, and
 * NoteRound adds each round. ReadBooks joins that file with the present figures, and
 * ExpectWhatIsHis compares the whole with the player's record and his payments. The second test
 * carries one player between two devices.
 */
#include "core/spin/CoreMachine.h"
#include "engine/core/Json.h"
#include "missions/rules/MissionManager.h"
#include "missions/rules/PassManager.h"
#include "tables/IAPCatalogData.h"
#include "tests/kills/KilledDiarists.h"
#include "tests/missions/MissionBundle.h"
#include "userdata/UserBasicData.h"
#include "userdata/UserDataHelper.h"

#include <gtest/gtest.h>

#include <fstream>
#include <random>
#include <sstream>

using engine::Json;

namespace {

// A player who plays missions from week to week and from season to season. He collects what is done, and buys
// the pass and its levels at any time: also between two seasons, or when he has the pass. He is killed at any
// moment, at midnight and at the end of a season, too.
//
// Each round counts once, each mission and each reward is paid once, and each payment brings what it is for.
struct KilledCollectors : KilledDiarists {
    static constexpr std::int64_t kStep = 6 * 3600;                // seconds
    // A season takes 42 hours: 12 of pause and 30 in which it is open.
    static constexpr int kSeasons = 200, kSeason = 7, kPause = 2;  // steps; it begins with the pause
    static constexpr int kTargets = 10, kChest = 20, kScore = 100; // for each level
    // Mission IDs are 100 times the chain plus the place, so with 99 places, chain 3 has 300 to
    // 398 and never runs into chain 4.
    static constexpr int kMissions = 99;                           // of a chain
    static constexpr std::int64_t kReward = 7, kChestLevel = 1000; // credits
    static constexpr int kCounters[] = {6001, 6002, 6003};         // missions that never end

    KilledCollectors() {
        // Nine hours back: two steps of six, less half a step. It has to come first, as the dates
        // of all seasons below are counted from start.
        start -= kPause * kStep - kStep / 2; // the Sunday before
        std::vector<ActivityData> rows = {OpenForever(1, ActivityType::NewMission, "new_mission1")};
        MissionBundle bundle;
        // A tenth of the bets, which CreditsOf adds for each daily mission.
        bundle.stage.CostReturnRatio = 0.1f;
        for (int season = 0; season < kSeasons; ++season) {
            ActivityData& row = rows.emplace_back();
            row.ID = 100 + season;
            row.Type = ActivityType::Pass;
            // Season 0 is open from step 2 until a second before step 7, season 1 from step 9
            // until a second before step 14. IsSeasonOpen follows the same plan and must change
            // with it.
            row.StartDate = start + (season * kSeason + kPause) * kStep;
            row.EndDate = start + (season + 1) * kSeason * kStep - 1;
            NewMissionGroupData& group = bundle.groups.emplace_back();
            group.Group = row.ID;
            group.FreshType = MissionFreshType::Pass;
            // Ties the group to its season: the activity, the group and this parameter all have
            // the same number.
            group.FreshParam = std::to_string(row.ID);
            for (int place = 1; place <= kTargets; ++place) {
                NewMissionTargetData& target = bundle.targets.emplace_back();
                target.ID = 100 * row.ID + place;
                target.Group = row.ID;
                target.Score = kScore * place;
                target.Distance = place;
                // Both rewards of a target are the same, and so are those of all targets. That is
                // why CreditsOf can take the price of one and multiply it by their number.
                target.Reward = target.ExpensiveReward = 101;
                target.ExpansiveLevel = 1;
            }
        }
        bundle.chest.resize(kChest + 1);
        for (int level = 0; level <= kChest; ++level) {
            bundle.chest[level].Level = level;
            bundle.chest[level].Score = kScore * level;
            // The sums grow evenly, so the chest is worth 1000 for each level in it, as OfSeason
            // reckons.
            bundle.chest[level].Credits = kChestLevel * level;
        }
        const auto add = [&](int id, MissionType type, std::int64_t target, int group, int chain) {
            NewMissionData& mission = bundle.Add(id, type, target, group, chain);
            mission.Credits = kReward;
            // With a score of 1, the score of the day's or week's missions is also their number.
            // The pass score of 100 makes each mission worth one level of the season.
            mission.MissionScore = 1;
            mission.PassScore = kScore;
        };
        // A week has five of the ten weekly chains, and the next week the others.
        for (int chain = 1; chain <= 14; ++chain) {
            // Chains 1 to 7 are daily and need one round for each mission; 8 to 14 are weekly and
            // need two.
            const bool isDaily = chain <= 7;
            for (int place = 0; place < kMissions; ++place)
                add(100 * chain + place, MissionType::Spin, isDaily ? 1 : 2, isDaily ? 1 : 2, chain);
        }
        // Out of reach, so these three go on counting rounds, bets and wins for as long as they
        // are there. They bring the weekly chains to ten.
        constexpr std::int64_t kNever = 1'000'000'000'000;
        add(kCounters[0], MissionType::Spin, kNever, 2, 15);
        add(kCounters[1], MissionType::CostBet, kNever, 2, 16);
        add(kCounters[2], MissionType::WinAmount, kNever, 2, 17);
        // The second test plays on the phone as well, and both devices need the same missions.
        for (const char* place : {"tablet", "phone"})
            bundle.Write(folder + "now/" + place);
        const auto game = BeginAmong(rows);
        EXPECT_TRUE(MissionManager::Instance().Inited());
    }

    // Takes the seconds since start. After 13 hours it is step 2 and open; after 42 hours step 7,
    // which is 0 of the next season and a pause.
    bool IsSeasonOpen(std::int64_t time) const { return time / kStep % kSeason >= kPause; }
    // Unix time began on a Thursday, so four more days move the change of week to Sunday: the
    // first Sunday, day 3, gives (3 + 4) / 7 = 1.
    std::int64_t Week(std::int64_t time) const { return (start + time + 4 * 86'400) / kWeek; } // from Sunday

    // What the player's record tells only until the next week or season begins.
    struct Results {
        std::int64_t daily = 0, weekly = 0; // missions
        std::int64_t levels = 0, passes = 0, rewards = 0, chest = 0;

        // The fields of the season stay 0 here, and those of the week in OfSeason, so adding the
        // two counts nothing twice.
        static Results OfWeek() {
            const MissionManager& missions = MissionManager::Instance();
            return {
                static_cast<std::int64_t>(missions.GetScore(MissionFreshType::Daily)),
                static_cast<std::int64_t>(missions.GetScore(MissionFreshType::Weekly))};
        }
        static Results OfSeason() {
            const UserBasicData& player = UserBasicData::Instance();
            Results results;
            results.levels =
                static_cast<std::int64_t>(MissionManager::Instance().GetScore(MissionFreshType::Pass)) /
                kScore;
            results.passes = player.PassLevel;
            // Those already taken, from the free and the bought side together.
            results.rewards =
                std::ssize(player.MissionTargets.Get()) + std::ssize(player.ExpansiveMissionTargets.Get());
            // Only levels beyond the tenth fill the chest, at most 20 of them, and without a pass
            // it is worth nothing. With a pass, level 13 gives 3000, and level 35 gives 20,000.
            results.chest =
                results.passes * kChestLevel * std::clamp<std::int64_t>(results.levels - kTargets, 0, kChest);
            return results;
        }
        Results& Add(const Results& other) {
            daily += other.daily;
            weekly += other.weekly;
            levels += other.levels;
            passes += other.passes;
            rewards += other.rewards;
            chest += other.chest;
            return *this;
        }
    };
    // Into the books, before the record forgets them.
    void Keep(const Results& results) const {
        std::ostringstream line;
        // ReadBooks takes the six numbers in this order, after the word that tells the kind of
        // line.
        line << "over " << results.daily << ' ' << results.weekly << ' ' << results.levels << ' '
             << results.passes << ' ' << results.rewards << ' ' << results.chest;
        Write(line.str());
    }

    // --- what he does

    bool IsReady() const override { return PassManager::Instance().IsPassOpen() == IsSeasonOpen(passed); }
    void NoteRound(const BookedRound& round) override {
        std::ostringstream line;
        // The total of bets names the round. When a round that was cut off is played again it has
        // the same total, and its later line replaces the earlier one.
        line << "round " << UserBasicData::Instance().BetsPlayed << ' ' << Week(passed) << ' ' << round.win;
        Write(line.str());
    }
    void Wait(LivingGame& game) {
        // Looks one step ahead, because after PassTime the old figures are gone. Those of a season
        // are kept when the next one opens, not when it ends, as they last through the pause.
        const std::int64_t next = passed + kStep;
        if (Week(next) != Week(passed))
            Keep(Results::OfWeek());
        if (IsSeasonOpen(next) && !IsSeasonOpen(passed))
            Keep(Results::OfSeason());
        PassTime(game, kStep);
    }
    // All that is done. Between seasons he waits for the next one, which has its score.
    static void CollectMissions() {
        MissionManager& missions = MissionManager::Instance();
        for (const MissionFreshType type : {MissionFreshType::Daily, MissionFreshType::Weekly}) {
            for (const Mission* mission : missions.GetMissionListByType(type)) {
                if (PassManager::Instance().IsPassOpen())
                    missions.TryCollectMissionReward(mission->GetId());
            }
        }
    }
    static void CollectRewards() {
        const MissionGroup* season = MissionManager::Instance().GetGroupByType(MissionFreshType::Pass);
        std::vector<MissionTargetRewardData> all;
        // Without a season the list is empty. Otherwise each target is offered twice, once for
        // each of its rewards, whether he has reached it or not.
        for (const NewMissionTargetData* target :
             season ? season->MissionTargets() : std::vector<const NewMissionTargetData*>()) {
            all.push_back({target, false});
            all.push_back({target, true});
        }
        MissionManager::Instance().CollectTargets(all);
    }

    // --- what he must have

    // What nobody can grant him now waits for the next season.
    static bool MustWait(const IAPCatalogData& row) {
        const PassManager& pass = PassManager::Instance();
        // In a pause everything waits. In a season, a pass waits if he has one already, and a
        // level waits if there is none left to buy.
        return !pass.IsPassOpen() ||
            (row.Title.starts_with("PassBuy") ? pass.HasPass() : pass.GetNextExtraTargetLevel() < 0);
    }
    struct Books {
        struct Round {
            std::int64_t week = 0, win = 0;
        };
        std::map<std::uint64_t, Round> rounds; // by all bets so far: one that was cut off is played again
        // Begins with the week and the season that are still going on, so the books can be read
        // only while a game is running. The lines of those that are over are added to this.
        Results results = Results::OfWeek().Add(Results::OfSeason());
    };
    Books ReadBooks() const {
        Books books;
        std::ifstream lines(folder + "now/books");
        std::string kind;
        while (lines >> kind) {
            if (kind == "round") {
                std::uint64_t bets = 0;
                lines >> bets;
                lines >> books.rounds[bets].week >> books.rounds[bets].win;
            } else {
                Results over;
                lines >> over.daily >> over.weekly >> over.levels >> over.passes >> over.rewards >>
                    over.chest;
                books.results.Add(over);
            }
        }
        return books;
    }
    // Covers missions and rewards of targets, but not the chest, which comes by mail and is
    // checked apart.
    static std::int64_t CreditsOf(const Results& results) {
        const MissionManager& missions = MissionManager::Instance();
        const NewMissionTargetData& target = *missions.GetGroupOfEvent(100)->MissionTargets().front();
        const std::int64_t reward = missions.GetRewardByTarget(target, false, false).front().RewardValue;
        constexpr std::int64_t kShare = kBet / 10; // comes back with each daily mission, which is one round
        return results.daily * (kReward + kShare) + results.weekly * kReward + results.rewards * reward;
    }
    void ExpectWhatIsHis(LivingGame& game) override {
        for (int i = 0; i < 2; ++i) { // which grants what was paid, and closes what was granted
            game.LeaveAndComeBack();
            game.Settle();
        }
        const auto& [rounds, results] = ReadBooks();
        const UserBasicData& player = UserBasicData::Instance();
        // The map has one entry for each total of bets, so a round that was lost or paid for twice
        // shows here.
        EXPECT_EQ(rounds.size() * kBet, player.BetsPlayed);
        std::int64_t earned = CreditsOf(results);
        std::uint64_t counted[3] = {}; // this week
        for (const auto& [bets, round] : rounds) {
            earned += round.win - kBet;
            // The counters begin again each week, so only its rounds may be compared with them.
            if (round.week == Week(passed)) {
                counted[0] += 1;
                counted[1] += kBet;
                counted[2] += static_cast<std::uint64_t>(round.win);
            }
        }
        for (int i = 0; i < 3; ++i) {
            // Absent in the weeks whose five chains do not include it.
            if (const Mission* counter = MissionManager::Instance().GetMissionById(kCounters[i])) {
                EXPECT_EQ(counter->GetProgress(), counted[i]) << kCounters[i];
            }
        }

        std::int64_t levels = 0, passes = 0;
        for (const PaidProduct& payment : Payments()) {
            // A payment may stay open only while nothing can be granted for it. Open ones are left
            // out of the levels and passes below.
            EXPECT_TRUE(payment.isClosed || MustWait(payment.row)) << payment.row.Title;
            levels += payment.isClosed && payment.row.Title == "PassLevel1";
            passes += payment.isClosed && payment.row.Title == "PassBuy1";
        }
        // A level comes from a mission or from a purchase: 12 daily and 5 weekly missions and 2
        // bought levels make 19.
        EXPECT_EQ(results.levels, results.daily + results.weekly + levels);
        EXPECT_EQ(results.passes, passes);
        std::int64_t mailed = 0;
        for (const MailInfor& mail : player.MailInforList.Get())
            mailed += mail.MailTextKey == "pass_final_reward" ? static_cast<std::int64_t>(mail.Bonus) : 0;
        const bool isSettled = player.PassActivityId == 0; // else the chest of this season is still to come
        // The books already include the chest of the season at hand, so it is taken off until it
        // has been settled. With 5000 in all and 3000 of it from this season, 2000 must have come
        // by mail.
        EXPECT_EQ(mailed, results.chest - (isSettled ? 0 : Results::OfSeason().chest));

        const Gains paid = Paid(/*isWaitingToo=*/false);
        EXPECT_EQ(Gained().vipPoints, paid.vipPoints);
        // Every credit has its source here, so nothing may be left over.
        EXPECT_EQ(CompareWith(paid, earned), 0);
        counts = {rounds.size(), results};
    }
    std::string Sums() const override {
        const Results& all = counts.results;
        return std::to_string(counts.rounds) + " rounds, " + std::to_string(all.daily) + " daily and " +
            std::to_string(all.weekly) + " weekly missions, " + std::to_string(all.rewards) +
            " rewards of seasons, " + std::to_string(all.passes) + " passes";
    }

    struct {
        std::size_t rounds = 0;
        Results results;
    } counts;
};

// In the end nothing waits any more.
TEST_F(KilledCollectors, HaveWhatTheyHaveEarnedAndPaidFor) {
    PlayThroughKills([this](LivingGame& game, std::mt19937& mood) {
        if (mood() % 4 != 0)
            Spin(game);
        switch (mood() % 8) {
        case 0:
        case 1:
            CollectMissions();
            break;
        case 2:
            CollectRewards();
            break;
        case 3:
            game.Buy("50"); // a pass
            break;
        case 4:
            game.Buy("55"); // a level
            break;
        case 5:
            Wait(game);
            break;
        default: // he only plays
            break;
        }
    });
    // The last kill may have left payments open, so he plays on without any more kills.
    const auto game = ComeBack();
    const auto isWaiting = [this] {
        return std::ranges::any_of(Payments(), std::not_fn(&PaidProduct::isClosed));
    };
    // A season can take only one pass, so several bought ones need a season each. Twenty seasons
    // are the limit, and a failed check ends the wait early.
    for (int i = 0; i < 20 * kSeason && isWaiting() && !HasFailure(); ++i) {
        Wait(*game);
        ExpectWhatIsHis(*game);
    }
    EXPECT_FALSE(isWaiting());
}

// The week's missions, the scores, the season and its pass come along, and nothing is paid twice.
TEST_F(KilledCollectors, GoOnWithASecondDeviceInTheMiddle) {
    // What must be the same on both devices. A key that is missing from the state throws, and does
    // not pass as equal.
    const auto held = [](const LivingGame& game) {
        const Json state = Json::parse(game.world.status.ToJson());
        Json held;
        for (const char* key :
             {"credits", "missions", "dailyScore", "weeklyScore", "season", "passScore", "passLevel"})
            held[key] = state.at(key);
        held["rewards"] = Results::OfSeason().rewards;
        return held;
    };
    const auto play = [&](LivingGame& game) {
        LearnRules();
        for (int round = 0; round < 3; ++round) {
            Spin(game);
            // The round has to be over before its missions can be collected.
            PlayToEnd(game);
            CollectMissions();
        }
        CollectRewards();
        const Json before = held(game);
        // Collecting a second time must change nothing.
        CollectMissions();
        CollectRewards();
        EXPECT_EQ(held(game), before);
        // The other device can only go on from what the server has, so this is sent and settled
        // before the game is closed.
        UserDataHelper::Instance().SaveUserDataToServer(/*isForceUpload=*/false);
        game.Settle();
        return before;
    };
    // Twelve hours on, at the very beginning of the first season, so that the pass can be granted
    // at once.
    passed = kPause * kStep;
    Control(Clock());
    Json before;
    {
        const auto game = Start("phone");
        Follow(*game);
        game->Buy("50");
        EXPECT_TRUE(PassManager::Instance().HasPass());
        before = play(*game);
        EXPECT_GT(Results::OfSeason().rewards, 0);
    }
    {
        const auto game = Start();
        game->LogIn();
        EXPECT_EQ(game->Id(), ann);
        Follow(*game);
        EXPECT_EQ(held(*game), before);
        // The pass bought on the phone counts here too, so a second one is refused.
        EXPECT_FALSE(PassManager::Instance().StartBuyPass(1));
        before = play(*game);
    }
    // The phone still has its own older record and must take over what was played on the other
    // device since.
    const auto game = Start("phone");
    Follow(*game);
    EXPECT_EQ(held(*game), before);
}

} // namespace
