/*
 * Checks the jackpots of two kinds of pools: those that grow by the second and are won with
 * collected points, and those of a table that grow in timed steps. The fixture writes the sheets
 * of a small machine. Open copies them to the name under test, sets up both pool managers and then
 * builds the machine, so settings must be in place before it is called. The tests drive the
 * managers by hand, often with results from WonBy instead of real spins, and read the outcome from
 * the pools, the result and the points in the shared records.
 */
#include "core/features/JackpotManager.h"
#include "core/features/JackpotManagerNew.h"
#include "core/features/JackpotWinManager.h"
#include "tests/core/TestWorkbook.h"
#include "utility/LCG.h"

#include <gtest/gtest.h>

#include <cmath>

namespace {

using enum JackpotPoolType;

// A generator whose next number is this one.
LCG Drawing(float number) {
    constexpr std::uint32_t kFactor = 1103515245, kStep = 12345;
    std::uint32_t inverse = kFactor;
    // Newton's iteration for the inverse modulo 2^32. An odd factor is its own inverse in the
    // lowest 3 bits, and each round doubles the bits that are right: 6, 12, 24, 48. Four rounds
    // therefore cover all 32.
    for (int i = 0; i < 4; ++i)
        inverse *= 2 - kFactor * inverse;
    // Undoes one step, next = seed * factor + 12345, so that the next value is number * 2^32. The
    // number must lie in [0, 1), since 1 would no longer fit into 32 bits.
    return LCG((static_cast<std::uint32_t>(number * 0x1p32f) - kStep) * inverse);
}

// Machines that can show each jackpot, but win nothing else. The name decides about the pools.
struct Jackpots : testing::Test, TestWorkbook {
    Jackpots() {
        Write(
            "Basic",
            "key val\nReelCount 3\nIsJackpot true\nJackpotMinBet 100000\nNearHitProbs 0.2,0.3,0.5\n");
        Write(
            "Symbol",
            "name symbolType artAsset\nBlank Blank -\nGold Jackpot -\nRuby Jackpot -\nPearl Jackpot -\nShell "
            "Jackpot -\n");
        Write(
            "Reel",
            "id reel1 reel2 reel3\n1 Gold Gold Gold\n2 Ruby Ruby Ruby\n3 Pearl Pearl Pearl\n4 Shell Shell "
            "Shell\n5 Blank Blank Blank\n6 Blank Blank Blank\n");
        // With odds of 0 an ordinary draw does not pick these rows. Gold has two of them, one for
        // Colossal and one for Single.
        Write(
            "Payout",
            "id symbols payoutType count ratio overallHit jackpotType\n1 Gold All 3 0 0 Colossal\n2 Ruby All 3 0 0 "
            "Mega\n3 Pearl All 3 0 0 Huge\n4 Shell All 3 0 0 Big\n5 Gold All 3 0 0 Single\n");
        Write("NearHit", "id symbols payoutType count overallHit\n1 Gold All 3 0\n");
        SetJackpots(/*startWinFactor=*/"0");
        // M1 has a row in the table below but is missing from these lists, which a test further
        // down relies on.
        files["Excels/Game/GameSetting_MapSetting.tsv"] =
            "Key\tVal\nSingleJackpotMachines\tM3\nFourJackpotMachines\tM4\n";
        files["Excels/Game/GameSetting_JackpotNew.tsv"] =
            "MachineName\tJackpotType\tPoolInit\tPoolAdjustBase\tAddition\tMax\tCounterTimer\n"
            "M3\tSingle\t100\t1000000\t10,11\t130,131\t2\n"
            "M4\tHuge\t500\t1000000\t10,11\t900,901\t2\nM4\tMega\t700\t1000000\t10,11\t900,901\t2\n"
            "M1\tSingle\t100\t1000000\t10,11\t130,131\t2\n";
    }

    // A pool's chance is the points divided by its threshold: 500 points give 500 / 50000 = 0.01
    // for Colossal. With a start factor of 0 pools can be won right after Open, with 1 they are
    // not ripe by then.
    void SetJackpots(const std::string& startWinFactor) {
        files["Excels/Core/CoreSetting_JackpotSetting.tsv"] =
            "key\tval\nPointIncreaseFactor\t0.5\nWinCalculateFactor\t0.001\nStartWinFactor\t" +
            startWinFactor +
            "\nSingleJackpotPointThreshold\t1000\nFourJackpotColossalPointThreshold\t50000\n"
            "FourJackpotMegaPointThreshold\t10000\nFourJackpotHugePointThreshold\t2500\n"
            "FourJackpotBigPointThreshold\t1000\nSingleJackpotBasicBet\t1000000\nFourJackpotBasicBet\t1000000\n";
    }

    std::unique_ptr<CoreMachine> Open(const std::string& name) {
        for (const std::string sheet : {"Basic", "Symbol", "Reel", "Payout", "NearHit"}) {
            const std::string& text = files["Excels/Machine/Test_" + sheet + ".tsv"];
            files["Excels/Machine/" + name + "_" + sheet + ".tsv"] = text;
            // The lucky sheets get the same text, so the mode of the player makes no difference to
            // the odds.
            files["Excels/Machine/" + name + "_Lucky" + sheet + ".tsv"] = text;
        }
        old.Init(0);
        fresh.Init();
        return std::make_unique<CoreMachine>(name, records);
    }

    // Makes a winning result by hand, without a spin or a draw. With the pool None it serves as
    // the win that brings points.
    CoreSpinResult WonBy(const CoreMachine& machine, JackpotPoolType pool, std::uint64_t bet) {
        CoreSpinResult result(SpinResultType::Win, machine, std::make_shared<CoreSpinInput>(bet, 3));
        result.BetAmount = bet;
        result.IsJackpotWin = true;
        result.JackpotPoolType = pool;
        return result;
    }

    TrialRecords records;
    JackpotManager& old = JackpotManager::Instance();
    JackpotManagerNew& fresh = JackpotManagerNew::Instance();
    JackpotWinManager& wins = JackpotWinManager::Instance();
};

TEST_F(Jackpots, GrowWhileThePlayerIsAwayForAShortTime) {
    const auto machine = Open("M9");
    // The largest pool grows by 10,000 to 12,000 a second and begins with at most 10 million.
    old.Init(900);
    // 3,000,000 + 900 * 10,000 is 12,000,000, more than the 10,000,000 that a new pool holds at
    // most. The two bounds thus tell growth from a new start.
    EXPECT_GE(old.GetJackpotBonusPool("M9", Colossal)->CurrentBonus(), 3'000'000u + 900 * 10'000);
    // One second past 900 the time away no longer counts, and the pool begins anew.
    old.Init(901);
    EXPECT_LE(old.GetJackpotBonusPool("M9", Colossal)->CurrentBonus(), 10'000'000u);
    old.Init(-5); // the player has set his clock back
    EXPECT_LE(old.GetJackpotBonusPool("M9", Colossal)->CurrentBonus(), 10'000'000u);
}

TEST_F(Jackpots, StartAgainOnceTheyAreFull) {
    const auto machine = Open("M9");
    // The reference is taken once, so the loop needs refreshes and restarts to change this very
    // pool in place.
    const JackpotBonusPool& pool = *old.GetJackpotBonusPool("M9", Colossal);
    for (int restarts = 0; restarts < 10;) {
        const std::uint64_t before = pool.CurrentBonus(), full = pool.NextBonus();
        old.RefreshJackpotPools();
        // A refresh that doesn't raise the amount must have been a restart. A pool that has grown
        // has to stay below its target.
        if (pool.CurrentBonus() > before) {
            ASSERT_LT(pool.CurrentBonus(), full);
            continue;
        }
        ++restarts;
        // The old amount was at most one step of 12,000 short of the target, so the pool didn't
        // restart too early.
        EXPECT_GE(before + 12'000, full);
        EXPECT_EQ(pool.CurrentBonus(), 3'000'000u);
        EXPECT_GE(pool.NextBonus(), 6'000'000u);
        EXPECT_LE(pool.NextBonus(), 20'000'000u);
    }
    LCG roller(7);
    for (int i = 0; i < 100; ++i) {
        // The first amount is already past the other two, yet the next target must lie above it:
        // 1.1 to 1.2 times 700 million.
        const std::uint64_t next =
            JackpotHelper::CreateNextBonus(700'000'000, 200'000'000, 500'000'000, roller);
        EXPECT_GE(next, 770'000'000u);
        EXPECT_LE(next, 840'000'000u);
    }
}

TEST_F(Jackpots, CollectPointsWithWinsOnly) {
    const auto machine = Open("M9");
    const CoreSpinResult result = WonBy(*machine, None, 1'000'000); // worth 500 points
    wins.CheckAddJackpotPoint(false, WinType::None, result);
    EXPECT_EQ(records.jackpotPoint, 0);
    // Points of respins wait until the round ends, so the records still show 0 after these two
    // calls.
    wins.CheckAddJackpotPoint(true, WinType::Big, result);
    wins.CheckAddJackpotPoint(true, WinType::None, result);
    EXPECT_EQ(records.jackpotPoint, 0);
    // The last spin of the round wins, so all three spins count, even the respin without a win: 3
    // * 500 = 1500.
    wins.CheckAddJackpotPoint(false, WinType::Normal, result);
    EXPECT_EQ(records.jackpotPoint, 1500);
    wins.CheckAddJackpotPoint(true, WinType::Big, result);
    wins.CheckAddJackpotPoint(false, WinType::None, result);
    // Only this spin adds its 500. The points of the respin before went when its round closed
    // without a win.
    wins.CheckAddJackpotPoint(false, WinType::Normal, result);
    EXPECT_EQ(records.jackpotPoint, 2000) << "the respins have ended without a win";
}

TEST_F(Jackpots, DrawTheLargestPoolThatTheNumberReaches) {
    const auto machine = Open("M9");
    wins.CheckAddJackpotPoint(false, WinType::Normal, WonBy(*machine, None, 4'000'000));
    records.jackpotPoint = 500; // chances of 0.01, 0.05, 0.2 and 0.5
    const struct {
        float number;
        const char* pool;
    } cases[] = {{0.005f, "Colossal"}, {0.03f, "Mega"}, {0.1f, "Huge"}, {0.4f, "Big"}, {0.6f, ""}};
    // The chances overlap and are not added up: 0.03 misses 0.01 but is below 0.05, so it draws
    // Mega. A sum of 0.76 would have let 0.6 win. The points stay the same from case to case, so a
    // check doesn't spend them.
    for (const auto& [number, pool] : cases) {
        LCG roller = Drawing(number);
        std::string type;
        EXPECT_EQ(wins.CheckJackpotWin(roller, type, *machine, {100'000, 3}), *pool != 0) << number;
        EXPECT_EQ(type, pool) << number;
    }
    LCG roller = Drawing(0.03f);
    std::string type;
    // One credit below JackpotMinBet rules out a win, although 0.03 drew Mega above.
    EXPECT_FALSE(wins.CheckJackpotWin(roller, type, *machine, {99'999, 3}));
    records.jackpotPoint = 0;
    // Not even the lowest number wins when there are no points, since the chance is then 0 as
    // well.
    LCG again = Drawing(0);
    EXPECT_FALSE(wins.CheckJackpotWin(again, type, *machine, {100'000, 3}));
}

TEST_F(Jackpots, AreNotWonBeforeAPoolIsRipe) {
    SetJackpots(/*startWinFactor=*/"1");
    const auto machine = Open("M9");
    wins.CheckAddJackpotPoint(false, WinType::Normal, WonBy(*machine, None, 4'000'000));
    records.jackpotPoint = 1e9; // certain to win
    LCG roller(1);
    std::string type;
    EXPECT_FALSE(wins.CheckJackpotWin(roller, type, *machine, {100'000, 3}));
    EXPECT_NE(roller.LastValue(), roller.Seed) << "later draws are the same, whatever the pools hold";

    EXPECT_EQ(wins.RoundPoints("M9"), 0);
    // Points carried over from a round in progress mean that its pool was ripe when it began. The
    // check then wins although no pool is ripe now, until the round is closed.
    wins.ContinueRound(1000); // one that began with a ripe pool
    EXPECT_TRUE(wins.CheckJackpotWin(roller, type, *machine, {100'000, 3}));
    wins.CheckAddJackpotPoint(false, WinType::None, WonBy(*machine, None, 100'000));
    EXPECT_FALSE(wins.CheckJackpotWin(roller, type, *machine, {100'000, 3})) << "in the next round";
}

TEST_F(Jackpots, PayThePoolOfTheRowThatTheReelsShow) {
    const auto machine = Open("M9");
    records.jackpotPoint = 1e9; // certain to win
    wins.CheckAddJackpotPoint(false, WinType::Normal, WonBy(*machine, None, 2'500'000));
    // Read back instead of computed, because a float near 1e9 moves in steps of 64 and rounds the
    // 1250 points of this win.
    const float points = records.jackpotPoint;
    // Lifts the pool above its start of 3,000,000, so that the reset after the win can be seen.
    old.RefreshJackpotPools();
    const std::uint64_t bonus = old.GetJackpotBonusPool("M9", Colossal)->CurrentBonus();
    const auto result = machine->Spin(std::make_shared<CoreSpinInput>(2'500'000, 3));
    ASSERT_TRUE(result->IsJackpotWin);
    EXPECT_EQ(result->SymbolList[1].Data->name, "Gold");
    EXPECT_FALSE(fresh.RefreshReward(*result));
    wins.RefreshJackpotWin(*result);
    // A bet of 2,500,000 holds two whole basic bets of 1,000,000, so the pool is paid twice. The
    // division drops the odd credit that fractions may add.
    EXPECT_EQ(result->WinAmount / 2, bonus) << "and less than a credit more for each basic bet";
    EXPECT_EQ(old.GetJackpotBonusPool("M9", Colossal)->CurrentBonus(), 3'000'000u);
    // Winning costs the threshold of the pool, 50,000 for Colossal, and not all the points.
    EXPECT_EQ(records.jackpotPoint, points - 50'000);

    CoreSpinResult unknown = WonBy(*machine, Incredible, 2'500'000);
    wins.RefreshJackpotWin(unknown);
    EXPECT_EQ(unknown.WinAmount, 0u) << "the machine has no such pool";
}

TEST_F(Jackpots, OfTheTableGrowInStepsToTheirTarget) {
    const auto machine = Open("M3");
    // A bet below the base of 1,000,000 still shows the pool once, not a fraction of it.
    const auto reward = [&] { return fresh.GetReward("M3", Single, 999'999); };
    EXPECT_EQ(fresh.GetReward("M4", None, 0), 500u) << "that of the first row";
    EXPECT_EQ(reward(), 100u);
    fresh.Tick(1.5f);
    EXPECT_EQ(reward(), 100u);
    fresh.Tick(7); // a long frame is one step
    EXPECT_EQ(reward(), 110u);
    fresh.Tick(2);
    EXPECT_EQ(reward(), 120u);
    // The third step would reach the target of 130, so the pool goes back to 100 instead.
    fresh.Tick(2);
    EXPECT_EQ(reward(), 100u);
    const std::uint64_t twice = fresh.GetReward("M3", Single, 2'500'000);
    EXPECT_TRUE(twice == 200 || twice == 201) << twice;

    // Mega holds 700 against the 500 of Huge, so the amount decides and not the order of the rows.
    EXPECT_EQ(fresh.GetMachineMaxRewardJackpotPoolType("M4"), Mega);
    EXPECT_EQ(fresh.GetReward("M5", Single, 0), 0u);
}

TEST_F(Jackpots, OfTheTablePayOnMachinesOfTheLists) {
    const auto three = Open("M3"), one = Open("M1");
    // Comes after both calls of Open, since each of them initialises the pools again. One step
    // makes 110.
    fresh.Tick(2);
    CoreSpinResult result = WonBy(*three, Single, 1'000'000);
    EXPECT_TRUE(fresh.RefreshReward(result));
    EXPECT_GE(result.WinAmount, 110u);
    EXPECT_EQ(fresh.GetReward("M3", Single, 0), 100u);

    CoreSpinResult unlisted = WonBy(*one, Single, 1'000'000);
    EXPECT_FALSE(fresh.RefreshReward(unlisted));
    CoreSpinResult lost = WonBy(*three, Single, 1'000'000);
    lost.IsJackpotWin = false;
    EXPECT_FALSE(fresh.RefreshReward(lost));
}

TEST(JackpotPoolTypes, AreNumberedFromBothEnds) {
    EXPECT_EQ(JackpotDefine::GetJackpotPoolType("Immense"), Incredible);
    EXPECT_EQ(JackpotDefine::GetJackpotPoolType("Mega"), Mega);
    EXPECT_EQ(JackpotDefine::GetJackpotPoolType("Grand"), None);
    const struct {
        JackpotType jackpot;
        JackpotPoolType pool;
        // The place counts down from the largest pool and the index up from the smallest, so the
        // two add up to the number of pools less one: 3 for four jackpots, 4 for five.
        int place, index;
    } cases[] = {
        {JackpotType::FourJackpot, Colossal, 0, 3},
        {JackpotType::FourJackpot, Big, 3, 0},
        {JackpotType::FiveJackpot, Incredible, 0, 4},
        {JackpotType::FiveJackpot, Big, 4, 0},
        {JackpotType::Single, Single, 0, 0}};
    for (const auto& [jackpot, pool, place, index] : cases) {
        EXPECT_EQ(JackpotDefine::GetJackpotPoolTypeIndex(jackpot, pool), place);
        EXPECT_EQ(JackpotDefine::GetJackpotPoolTypeByIndex(jackpot, index), pool);
    }
    // Index 4 exists with five jackpots only. With four it gives None and not the next larger
    // pool.
    EXPECT_EQ(JackpotDefine::GetJackpotPoolTypeByIndex(JackpotType::FourJackpot, 4), None);
    EXPECT_EQ(JackpotDefine::GetJackpotPoolTypeByIndex(JackpotType::None, 0), None);
}

} // namespace
