/*
 * Runs shipped machines from a fixed seed to check bonus games that hold symbols or spin again.
 * Open seeds the records, builds the machine and announces it to the shared controller; Start
 * spins until that controller hands out the wanted game. The tests then walk through its rounds
 * and compare each with the one before or with the rules, since the symbols themselves aren't
 * known in advance. Tests that use Start bring the machine back to no bonus game before they ask
 * for the next one.
 */
#include "assets/AssetManager.h"
#include "core/features/CoreCornucopia.h"
#include "core/features/CoreFixedBonusRespin.h"
#include "core/features/CoreMineCar.h"
#include "core/features/CoreNinelineLuckyRatio.h"
#include "core/features/CoreNinelineReSpin.h"
#include "core/features/CoreSmallGameController.h"
#include "core/features/JackpotManagerNew.h"
#include "core/features/RespinModules.h"
#include "core/spin/CoreUtility.h"
#include "core/spin/SmallGameConfigs.h"
#include "core/spin/TrialRecords.h"
#include "tests/TestGame.h"

#include <gtest/gtest.h>

namespace {

// Games that hold symbols and spin again, on the machines that ship.
struct RespinGames : testing::Test {
    RespinGames() {
        // Has to be set before AssetManager opens its sources.
        game.world.application.contentFolder = BUILD_FOLDER "/content";
        AssetManager::Instance().OpenSources();
    }

    void Open(const std::string& name) {
        // The same seed for each machine makes runs repeatable. The machine moves the seeds in
        // records on as it spins, so records must outlive it and are declared first.
        records = TrialRecords(4711);
        machine.emplace(name, records);
        CoreSmallGameController::Instance().EnterMachine(*machine);
    }
    std::shared_ptr<CoreSpinResult> Spin(bool isRespin = false) {
        const auto result = machine->Spin(
            std::make_shared<CoreSpinInput>(1000, machine->Config().BasicConfig.ReelCount, isRespin));
        machine->CheckSwitchSmallGameState(*result, SmallGameMomentType::Front);
        return result;
    }
    // Spins until the game starts, and calculates it.
    template <class Core>
    Core& Start() {
        // Ends only when the game comes up, so a machine without it would spin for ever. A
        // different game is abandoned by setting the state back. The caller has to leave the
        // returned game, by PlayOut or by changing the state.
        for (;;) {
            CoreSmallGameController& games = CoreSmallGameController::Instance();
            games.EndRound();
            Spin();
            if (auto* started = dynamic_cast<Core*>(games.TryNextSmallGameStage(*machine)))
                return *started;
            if (machine->SmallGameState() != SmallGameState::None)
                machine->ChangeSmallGameState(SmallGameState::None);
        }
    }

    TestGame game;
    TrialRecords records;
    std::optional<CoreMachine> machine;
};

TEST_F(RespinGames, RaiseTheRatioUntilAnythingElseThanAWin) {
    Open("M66");
    const int ratios[] = {1, 2, 3, 5, 10};
    int longest = 0;
    for (int run = 0; run < 300; ++run) {
        while (machine->SmallGameState() == SmallGameState::None)
            Spin();
        const auto& module = dynamic_cast<const CorePlayModuleReSpin&>(machine->PlayModule());
        for (int respin = 0; machine->ShouldRespin(); ++respin) {
            longest = std::max(longest, respin);
            const auto result = Spin(/*isRespin=*/true);
            // The ratio climbs with the respins in a row and stays at 10 from the fifth on.
            EXPECT_EQ(module.Ratio(), ratios[std::min(respin, 4)]);
            EXPECT_EQ(result->WinAmount, module.WinNumWithoutRatio() * module.Ratio());
            // A win leads to another respin and anything else ends the run, which also sets the
            // count back to 0.
            EXPECT_EQ(result->Type == SpinResultType::Win, machine->ShouldRespin());
        }
        EXPECT_EQ(module.RespinsNum(), 0);
    }
    // Index 3 is the fourth respin of a run, so the ratio 5 has been reached.
    EXPECT_GE(longest, 3);
}

TEST_F(RespinGames, KeepBonusBetsOnTheirReels) {
    Open("M68");
    for (int run = 0; run < 50; ++run) {
        auto& core = Start<CoreNinelineReSpin>();
        const CoreSpinResult& trigger = *machine->SpinResult();
        std::vector<float> held;
        for (const CoreSymbol& symbol : trigger.SymbolList)
            held.push_back(symbol.BetRatio);
        // The game begins with three respins. A landing sets the number back to 3, a respin
        // without one uses one up: 3, 2, then a landing, 3 again.
        int left = 3;
        for (const NinelineSpinResult& spin : core.GameResult()) {
            ASSERT_GT(left, 0);
            EXPECT_EQ(spin.NeedReelCount, std::ranges::count(held, 0.0f));
            for (int reel = 0; reel < 9; ++reel) {
                const float ratio = spin.ReelResultDic[reel].BetRatio;
                const bool hasLanded = std::ranges::count(spin.StopIndex, reel) > 0;
                EXPECT_EQ(ratio > 0, held[reel] > 0 || hasLanded);
                // A held ratio may stay or double, say from 2 to 4, but not shrink or leave its
                // reel.
                EXPECT_TRUE(held[reel] == 0 || ratio == held[reel] || ratio == 2 * held[reel]);
                held[reel] = ratio;
            }
            EXPECT_EQ(spin.LastSpinTimes, spin.StopIndex.empty() ? left - 1 : 3);
            left = spin.LastSpinTimes;
        }
        // The game ends when no respin is left or when the nine reels are full.
        EXPECT_TRUE(left == 0 || std::ranges::count(held, 0.0f) == 0);
        CoreSmallGameController::Instance().PlayOut(*machine, core);
        EXPECT_EQ(machine->SmallGameState(), SmallGameState::None);
    }
}

TEST_F(RespinGames, ShowEachRespinOnTheReelsAndWinTheJackpotWithAllOfThem) {
    Open("M68");
    JackpotManagerNew::Instance().Init();
    for (bool isWon = false; !isWon;) {
        auto& core = Start<CoreNinelineReSpin>();
        std::uint64_t jackpot = 0;
        for (const NinelineSpinResult& respin : core.GameResult()) {
            // Read before the roll, because the prize is compared with what the pool held until
            // then. 1000 is the bet that Spin uses.
            const std::uint64_t pool =
                JackpotManagerNew::Instance().GetReward("M68", JackpotPoolType::Single, 1000);
            const auto result = core.Roll(*machine, respin);
            bool isFull = true;
            for (int reel = 0; reel < 9; ++reel) {
                const float ratio = respin.ReelResultDic[reel].BetRatio;
                const bool isLantern = result->SymbolList[reel].Data->name == "Lantern";
                EXPECT_EQ(result->SymbolList[reel].BetRatio, ratio);
                // A reel can also show a Lantern without a ratio, at SeveralIndex.
                EXPECT_EQ(isLantern, ratio > 0 || reel == respin.SeveralIndex);
                isFull = isFull && ratio > 0;
            }
            EXPECT_EQ(result->IsJackpotWin, isFull);
            EXPECT_EQ(result->WinAmount, 0u);
            // Roll itself pays nothing; RefreshReward adds the jackpot to the result and tells
            // whether it was won.
            jackpot = JackpotManagerNew::Instance().RefreshReward(*result) ? pool : 0;
            EXPECT_EQ(result->WinAmount, jackpot);
        }
        isWon = jackpot > 0;
        machine->ChangeSmallGameState(SmallGameState::None);
    }
}

TEST_F(RespinGames, MultiplyWhatTheRespinsHaveLeft) {
    Open("M75");
    for (int followed = 0; followed < 3;) {
        auto& core = Start<CoreNinelineReSpin>();
        CoreSmallGameController& games = CoreSmallGameController::Instance();
        games.PlayOut(*machine, core);
        const auto& reels = core.GameResult().back().ReelResultDic;
        const auto held =
            std::ranges::count_if(reels, [](const NinelineReelResult& reel) { return reel.BetRatio > 0; });
        auto* next = dynamic_cast<CoreNinelineLuckyRatio*>(games.TryNextSmallGameStage(*machine));
        // Eight of the nine reels with a ratio are enough for the second game.
        ASSERT_EQ(next != nullptr, held >= 8);
        if (!next)
            continue;
        EXPECT_EQ(next->BonusBetSymbolsRatio(), core.TotalRatio());
        // As a float this would become 100,000,000 and the product below would be off.
        constexpr std::uint64_t kBet = 100'000'001; // more than single precision holds
        const auto ratio = static_cast<std::uint64_t>(next->BonusBetSymbolsRatio()); // they are whole
        // A lucky ratio of 3 therefore pays 2 more times.
        const auto luck =
            static_cast<std::uint64_t>(next->LuckyRatioResult() - 1); // the respins have paid once
        EXPECT_EQ(next->TakePrize(*machine, kBet).WinAmount, kBet * ratio * luck);
        machine->ChangeSmallGameState(SmallGameState::None);
        ++followed;
    }
}

TEST_F(RespinGames, HoldSymbolsInTheirCells) {
    Open("M70");
    int longest = 0;
    for (int run = 0; run < 50; ++run) {
        auto& core = Start<CoreFixedBonusRespin>();
        const auto trigger = machine->SpinResult();
        core.InitPuzzleSpinResultList(*machine, 1000);
        const auto& spins = core.SpinResultList();
        longest = std::max(longest, static_cast<int>(spins.size()));
        for (const RepidHitPuzzleSpinResult& spin : spins) {
            // Compares addresses, so the spins have to be walked by reference. Only the last one
            // has no respin after it.
            EXPECT_EQ(spin.IsRespin, &spin != &spins.back());
            // A held symbol has to lie in the same cell of the new grid and point to the same
            // data.
            for (const CoreSymbol& held : spin.FixedSymbol)
                EXPECT_EQ(spin.Result->ReelSymbolList[held.ReelIndex()][held.SymbolOffset].Data, held.Data);
        }
        machine->ChangeSmallGameState(SmallGameState::None);
    }
    EXPECT_GT(longest, 2);
}

// The cars come from a generator of their own, one further with each spin that the player pays for.
TEST_F(RespinGames, BlowUpTheCarsThatStandAboveTheReels) {
    Open("M91");
    const std::uint32_t first = records.MachineExtraSeed("M91");
    Spin();
    // Unsigned 32-bit arithmetic wraps round, so the next seed follows from the first without a
    // check for overflow.
    EXPECT_EQ(records.MachineExtraSeed("M91"), first * 1103515245u + 12345u);

    std::size_t carsInFreeSpins = 0;
    // Goes on until a free spin has brought cars; until then the TNT check below has only seen
    // rounds without them.
    while (carsInFreeSpins == 0) {
        auto& core = Start<CoreMineCar>();
        const std::uint32_t queue = records.MachineExtraSeed("M91");
        EXPECT_FALSE(core.Cars().empty());
        const auto names = [&] {
            std::vector<std::string> cars;
            for (const MineCar& car : core.Cars())
                cars.push_back(car.Symbol->name);
            return cars;
        };
        const std::vector<std::string> before = names();
        // One car decides the kind of game: with FreeGame8 there are 8 free spins and trigger
        // symbols, without it an extra reel and neither of these.
        const bool haveFreeSpins = std::ranges::count(before, "FreeGame8") > 0;
        EXPECT_EQ(core.SpinType(), haveFreeSpins ? MineCarSpinType::FreeSpin : MineCarSpinType::ExtraReel);
        EXPECT_EQ(machine->PlayModule().TriggerSymbols().empty(), !haveFreeSpins);
        EXPECT_EQ(core.FreeSpins().size(), haveFreeSpins ? 8u : 0u);
        EXPECT_EQ(records.MachineExtraSeed("M91"), queue) << "free spins don't move it";
        for (const MineCarRoundResult& round : core.FreeSpins()) {
            const bool hasTNT = std::ranges::any_of(round.SpinResult->ReelSymbolList, [](const auto& rows) {
                // Index 1 is the middle row; a TNT elsewhere doesn't count.
                return rows[1].Data->name == "TNT";
            });
            carsInFreeSpins += round.Cars.size();
            EXPECT_EQ(!round.Cars.empty(), hasTNT);
        }
        machine->ChangeSmallGameState(SmallGameState::None);
    }
}

TEST_F(RespinGames, OfferSeriesOfFreeSpinsOrAJackpot) {
    Open("M92");
    std::set<CornucopiaJackpotWin> seen;
    // Spins on until three different outcomes have come up, in whatever order.
    while (seen.size() < 3) {
        auto& core = Start<CoreCornucopia>();
        seen.insert(core.JackpotWinType());
        const bool isJackpot = core.JackpotWinType() != CornucopiaJackpotWin::None;
        EXPECT_EQ(core.FreeSpinResultsDic().empty(), isJackpot);
        EXPECT_EQ(machine->PlayModule().TriggerSymbols().size(), isJackpot ? 1u : 3u); // with the horn
        for (const auto& [count, spins] : core.FreeSpinResultsDic()) {
            const auto more = std::ranges::count_if(spins, &CornucopiaRoundResult::IsAddSpendTimes);
            // A round that adds spins brings 5, so a series of 10 with two such rounds has 20
            // entries.
            EXPECT_EQ(std::ssize(spins), count + 5 * more);
        }
        machine->ChangeSmallGameState(SmallGameState::None);
    }
}

} // namespace
