/*
 * Simulates a year of one player and checks, spin by spin, that the log explains what the odds
 * control does. The test moves the clock day by day, restarts the game after absences, buys
 * credits and visits a machine; Visit plays rounds, and PlayRound compares state from before a
 * spin with the result and the lines logged meanwhile. The log sink feeds the counters that these
 * checks read. Both random seeds are fixed, and a failure ends the year early, as later rounds
 * build on the same player.
 */
#include "config/BetOptionConfig.h"
#include "config/BetUnlockSettingConfig.h"
#include "config/IAPCatalogConfig.h"
#include "core/features/LongLuckyPeriodManager.h"
#include "core/spin/CoreMachine.h"
#include "engine/core/Log.h"
#include "progress/rules/UserLevelSystem.h"
#include "tests/core/TestPlayer.h"
#include "utility/MathUtility.h"
#include "utility/RandomUtility.h"

#include <gtest/gtest.h>

#include <random>

using enum CoreLuckyMode;

namespace {

// A player of the game's own machines and tables, who plays on most days, is away now and then, and buys
// credits when there are few left.
struct PlayersYear : testing::Test, TestPlayer {
    PlayersYear() {
        files.clear();
        // A line is counted under its text up to the first digit or colon, so "trends: ..." counts
        // as "trends". The sink is set before StartGame so that lines logged there count too.
        engine::SetLogSink([this](engine::LogLevel, const std::string& line) {
            ++lines[line.substr(0, line.find_first_of("0123456789:"))];
            if (line.starts_with("spins are "))
                modeChanges.push_back(line);
            waveChanges += line.starts_with("trends: ") && line.find(" percent") != line.npos;
        });
        StartGame();
        RandomUtility::SeedAllOthers(15); // machines draw their first seeds
    }
    // The sink writes to members of this object, so it has to go before they do.
    ~PlayersYear() override { engine::SetLogSink({}); }

    // Also serves as a restart: the reset drops the singletons, so whatever has to survive must be
    // saved before.
    static void StartGame() {
        Singletons::Reset();
        RTPCtrlManager::Instance().Init();
        LongLuckyPeriodManager::Instance().Init();
    }

    // The order matters: the credits noted for the purchase already include it, while the lucky
    // count noted is the one before this purchase adds to it. The id must be a number that the
    // catalog knows.
    void Buy(const std::string& id) {
        const IAPCatalogConfig& catalog = IAPCatalogConfig::Instance();
        const IAPCatalogData& item = *catalog.FindIAPItemByID(id);
        RTPCtrlManager& control = RTPCtrlManager::Instance();
        control.PaySuccess(item);
        User().RecordPayAmount(item.Price, false);
        const auto credits = static_cast<std::uint64_t>(catalog.GetNewCredits(item));
        CreditsManager::Instance().AddCredits(credits, CreditsChangeSource::Pay);
        User().SetInfosWhenPurchase(std::stoi(id), User().Credits(), User().LuckyCount);
        const std::int64_t lucky = control.CaculateLongLuckyByReward(credits, item);
        control.AddLucky(lucky, true);
        AdrenergicRTPCtrlMgr::Instance().TriggerPostPayStrategy(lucky);
        ++purchases;
    }

    // About a fortieth of what the player has.
    static std::uint64_t ChooseBet(const std::string& machine) {
        const int level = static_cast<int>(User().UserLevel().Level);
        // With 300,000 credits this is 7,500, or less if the level has not unlocked such bets. The
        // option found may still cost more than the player has, which Visit checks.
        const std::uint64_t most =
            std::min(User().Credits() / 40, BetUnlockSettingConfig::Instance().GetMaxBet(machine, level));
        const std::vector<std::uint64_t>& bets = BetOptionConfig::Instance().GetMachineBetOptions(machine);
        return bets[MathUtility::GetLocateIndex(bets, most)];
    }

    void Visit(const std::string& name) {
        CoreMachine core(name, UserMachineData::Instance());
        RTPCtrlManager::Instance().EnterNewMachine(core.Config());
        CoreLuckyMode mode = Normal;
        // A failed ASSERT leaves only PlayRound, so HasFailure has to stop the visit. The bet is
        // chosen anew before each spin, as credits and level change.
        for (int spin = 0; spin < 200 && User().Credits() >= ChooseBet(name) && !HasFailure(); ++spin)
            PlayRound(core, ChooseBet(name), mode);
        RTPCtrlManager::Instance().ExitMachine();
    }

    void PlayRound(CoreMachine& core, std::uint64_t bet, CoreLuckyMode& mode) {
        const AdrenergicRTPCtrlMgr& trends = AdrenergicRTPCtrlMgr::Instance();
        UserDeviceLocalData::Instance().BetNumber = bet;
        const auto root = Pool(bet).find(1);
        // Taken before the spin, because booking the bet and the win changes the pools this is
        // judged by.
        const bool hasWonMuch = !RTPCtrlManager::Instance().IsLuckyEnough(bet) && root != Pool(bet).end() &&
            RTPCtrlManager::GetRealRTP(root->second) > 0.92f;
        modeChanges.clear();
        waveChanges = 0;
        const int wave = trends.GetCurWave();
        const auto result =
            core.Spin(std::make_shared<CoreSpinInput>(bet, core.Config().BasicConfig.ReelCount));

        // One line if the wave has changed during the spin, none if not.
        EXPECT_EQ(waveChanges, trends.GetCurWave() != wave);
        const bool isSame = mode == result->LuckyMode;
        mode = result->LuckyMode;
        // Stops here on a wrong count, since modeChanges[0] is read next.
        ASSERT_EQ(modeChanges.size(), isSame ? 0u : 1u);
        const std::string reason = isSame ? "" : "spins are " + std::string(engine::NameOf(mode)) + ": ";
        EXPECT_TRUE(isSame || modeChanges[0].starts_with(reason));
        if (!trends.IfSystemOperating()) {
            // Outside a strategy, Unlucky needs a player who has won much, and a mode other than
            // Normal and Unlucky needs one who has not.
            EXPECT_TRUE(mode == Normal || (mode == Unlucky) == hasWonMuch);
            ++freeSpins;
            returned += static_cast<double>(result->WinAmount) / static_cast<double>(bet);
        }

        // Runs one change of credits and compares pools and luck with copies made before it.
        // Outside a strategy at least one of them must move; during one the pools must stay as
        // they were.
        const auto book = [&](auto change) {
            const auto pools = User().RTPPool.Get();
            const std::int64_t lucky = User().LuckyCount;
            change();
            if (!trends.IfSystemOperating()) {
                EXPECT_TRUE(User().RTPPool != pools || User().LuckyCount != lucky);
            } else if (User().Credits() >= 20'000) { // with less the pools forgive
                EXPECT_TRUE(User().RTPPool == pools) << "a strategy has counted it";
            }
        };
        CreditsManager& credits = CreditsManager::Instance();
        book([&] { credits.SubtractCredits(bet, CreditsChangeSource::Spin, /*save=*/false); });
        // A win of 0 is not booked, as book would expect it to change something.
        if (result->WinAmount > 0)
            book([&] { credits.AddCredits(result->WinAmount, CreditsChangeSource::Win, /*save=*/false); });
        UserLevelSystem::Instance().AddLevelXP(static_cast<std::int64_t>(bet), /*save=*/false);
        EXPECT_GE(User().LuckyCount, 0);
    }

    std::map<std::string, int> lines; // of the log, by their beginnings
    std::vector<std::string> modeChanges;
    int waveChanges = 0; // since the last spin began
    int purchases = 0, freeSpins = 0;
    double returned = 0; // in bets
};

TEST_F(PlayersYear, FollowsTheRulesAndSaysWhy) {
    const char* machines[] = {"M1", "M3", "M4", "M7", "M21", "M56", "M61"};
    std::mt19937 random(5);
    for (int day = 0; day < 365 && !HasFailure(); ++day) {
        // Time passes on days away too, so the player comes back ten days older on days 60, 120
        // and so on.
        world.clock.Advance(24 * 3600);
        if (day % 60 >= 50)
            continue; // the player is away
        if (day % 60 == 0 && day > 0) {
            // Rounds book with save off, so without this the restart would not find the latest
            // state.
            User().Save();
            const AdrenergicData before = AdrenergicRTPCtrlMgr::Instance().GetCurData();
            const std::int64_t lucky = User().LuckyCount;
            StartGame();
            EXPECT_EQ(AdrenergicRTPCtrlMgr::Instance().GetCurWave(), before.nxtWaves);
            EXPECT_EQ(AdrenergicRTPCtrlMgr::Instance().GetCurData().bet, before.bet);
            EXPECT_EQ(User().LuckyCount, lucky);
        }
        CreditsManager::Instance().AddCredits(300'000, CreditsChangeSource::HourlyBonus);
        // Days 44, 89, 134, 224, 269 and 314 bring a purchase whatever the credits; 179 and 359
        // fall into absences. That alone makes six.
        if (User().Credits() < 500'000 || day % 45 == 44)
            Buy(day % 2 == 0 ? "2" : "5"); // for $4.99 or $49.99
        Visit(machines[random() % std::size(machines)]);
    }
    for (const char* change : {"bets of ", "the player is forgiven ", "trends"})
        EXPECT_GT(lines[change], 0) << change;
    EXPECT_GE(purchases, 5);
    EXPECT_GT(lines["long luck grows by "], 0);
    EXPECT_LE(lines["long luck grows by "], 2 * purchases);
    // The mean of win per bet, in which a small bet weighs as much as a large one.
    EXPECT_NEAR(returned / freeSpins, 0.95, 0.1);
}

} // namespace
