/*
 * Spins the mine machine many times and checks that the cars seen exploding are the very ones that
 * were paid, in the same order. WatchCars collects them from the screen frame by frame,
 * GetPaidCars from the result of the feature, and both write them in one form so that the lists
 * can be compared directly. The lists have to start empty in each spin.
 */
#include "core/features/CoreMineCar.h"
#include "core/features/CoreSmallGameController.h"
#include "core/features/RTPCtrlManager.h"
#include "engine/core/Node.h"
#include "engine/view/Image.h"
#include "engine/view/Text.h"
#include "machine/PuzzleMachine.h"
#include "machine/reels/PuzzleReel.h"
#include "machine/symbols/MineCarErtraReelPuzzleSymbol.h"
#include "tests/LongRun.h"
#include "tests/machine/BonusHands.h"
#include "tests/machine/BonusTriggers.h"
#include "tests/machine/TestMachine.h"
#include "userdata/CreditsManager.h"
#include "utility/StringUtility.h"

#include <random>
#include <set>

using namespace engine;

namespace {

using Cars = std::vector<std::string>; // as "2/Coal 500K": the reel below it, and what a purse tells

struct MineCars : TestMachine {
    // That players see exploding in this frame.
    void WatchCars() {
        // Cars are looked up anew in each frame, as they may come and go. One is noted when its
        // wreck appears, not while it stays; when the wreck is hidden the car is forgotten, so the
        // same symbol can count again later.
        std::vector<MineCarErtraReelPuzzleSymbol*> cars;
        machine.View()->GetNode().GetAllBelow(cars);
        for (const MineCarErtraReelPuzzleSymbol* car : cars) {
            const Node* wreck = car->GetNode().FindDeep("Wreck");
            if (!wreck || !wreck->IsActive())
                wrecks.erase(car);
            else if (wrecks.insert(car).second)
                seen.push_back(Describe(*car));
        }
    }
    std::string Describe(const MineCarErtraReelPuzzleSymbol& car) const {
        const float x = car.GetNode().WorldPosition().x;
        const auto& reels = machine.View()->ReelList();
        // Cars have no number of a reel here, so it is found by position, to within one unit. The
        // picture's name keeps its slash, which gives "2/Coal".
        const auto below = std::ranges::find_if(
            reels, [x](const auto& reel) { return std::abs(reel->GetNode().WorldPosition().x - x) < 1; });
        const std::string picture = car.GetNode().Find("Image")->Get<Image>()->sprite;
        const Node& purse = *car.GetNode().FindDeep("Purse");
        return std::to_string(below - reels.begin()) + picture.substr(picture.rfind('/')) +
            (purse.IsActiveSelf() ? " " + purse.Get<Text>()->text : "");
    }

    // Needs the mine car feature to be the small game played last, as the cast doesn't check it.
    // Cars of the paid spin come first, then those of each free spin, which is the order in which
    // players see them.
    static Cars GetPaidCars() {
        const auto& game =
            static_cast<const CoreMineCar&>(*CoreSmallGameController::Instance().PlayedSmallGame());
        Cars paid;
        const auto add = [&paid](const std::vector<MineCar>& cars) {
            for (const MineCar& car : cars) {
                // Only purses show an amount. It is formatted as on the screen, so 500,000 reads
                // "500K" in both lists.
                const bool isPurse = car.Symbol->symbolType == SymbolType::Cherry;
                paid.push_back(
                    std::to_string(car.Reel) + "/" + car.Symbol->name +
                    (isPurse ? " " + StringUtility::FormatNumberWithKM(car.WinAmount) : ""));
            }
        };
        add(game.Cars());
        for (const MineCarRoundResult& round : game.FreeSpins())
            add(round.Cars);
        return paid;
    }

    Cars seen;
    std::set<const MineCarErtraReelPuzzleSymbol*> wrecks;
    BonusHands hands;
};

// However lucky the player is in this spin and was in the one before. A long run:
//   SPINS=1000 build/release/tests --gtest_filter='MineCars*'
TEST_F(MineCars, ExplodeWhereTheyPay) {
    world.content.SetReader(ReadMachine("M91"));
    const BonusTrigger freeSpins{"M91", SmallGameState::MineCar, 1, SmallGameState::None, "FreeGame8"};
    // Starts right before a round that is known to bring free spins, so even a short run meets the
    // feature.
    EnterBefore(FindRounds(freeSpins, 1).front(), "M91", *this);
    // A fixed seed, so that a failure at a certain spin can be repeated.
    std::mt19937 luck(7);
    int features = 0;
    for (int spin = 0; spin < TimesOr("SPINS", 40); ++spin) {
        // Filled up before each spin, so that a long run never ends for lack of credits.
        CreditsManager::Instance().SetCredits(100 * BonusTrigger::kBet);
        machine.SpinButtonDown();
        ASSERT_EQ(machine.State, MachineState::Spinning);
        Cars paid;
        seen.clear();
        // Ten minutes of game time for one round; the assertion after the loop tells if it wasn't
        // enough.
        for (const double latest = world.clock.Time() + 600;
             machine.State != MachineState::Idle && world.clock.Time() < latest;) {
            // Does what a player would in a bonus game, which otherwise might wait for input.
            hands.Play(world);
            world.Frame(1 / 20.0);
            WatchCars();
            // Read once, when the feature begins. In a spin without it the list stays empty, and
            // then no car may have exploded either.
            if (machine.State == MachineState::SmallGameFront && paid.empty()) {
                paid = GetPaidCars();
                ++features;
            }
        }
        ASSERT_EQ(machine.State, MachineState::Idle);
        ASSERT_EQ(seen, paid) << "spin " << spin;
        constexpr CoreLuckyMode kModes[] = {
            CoreLuckyMode::Normal, CoreLuckyMode::Unlucky, CoreLuckyMode::LongLucky};
        // Changed between rounds, so each spin meets a luck that may differ from that of the one
        // before.
        RTPCtrlManager::Instance().FixMode(kModes[luck() % std::size(kModes)]);
    }
    // Without a single feature all comparisons would be between empty lists.
    EXPECT_GT(features, 0);
}

} // namespace
