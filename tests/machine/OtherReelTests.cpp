/*
 * Derives two reels from PuzzleReel that stand outside a machine's own row, and checks that their
 * overrides are enough to give them a motion and an order of their own. Create makes a template
 * for either type, enters a machine and hangs the reel under its view with the settings of the
 * extra reel. The tests then drive it frame by frame.
 */
#include "core/spin/MachineConfig.h"
#include "engine/core/Node.h"
#include "engine/core/Template.h"
#include "machine/PuzzleMachine.h"
#include "machine/reels/PuzzleReel.h"
#include "machine/symbols/PuzzleSymbolBase.h"
#include "tests/machine/TestMachine.h"

using namespace engine;

namespace {

// Beside the reels: turns slowly as long as nothing happens, and doesn't wait for them when it spins.
class TowerReel : public PuzzleReel {
    COMPONENT(TowerReel, PuzzleReel)
public:
    void OnFrame() override {
        // Turns only between spins, as a spin moves the reel by itself.
        if (!IsSpinning())
            Turn(-30);
    }
    bool hasLanded = false;

private:
    // True whatever the other reels do, which is how this one can land while the first of the
    // machine still spins.
    bool IsPreviousReelHaltOrReadyToHalt() const override { return true; }
    void SpinToLastSymbolCallback() override {}
    void StopAllSymbol() override {
        PuzzleReel::StopAllSymbol();
        hasLanded = true;
    }
};
COMPONENT_TYPE(TowerReel)

// Above the reels: a queue that moves on to the right, in an order of its own.
class QueueReel : public PuzzleReel {
    COMPONENT(QueueReel, PuzzleReel)
public:
    // Moves the row by one place in half a second; the symbols and their order stay as they are.
    void MoveOn() { Start(Slide(_rowDistance, 0.5f)); }
    void Enter() { Turn(1); }
    std::vector<int> Stops() const {
        std::vector<int> stops;
        for (const PuzzleSymbolBase* symbol : _areaSymbolList)
            stops.push_back(symbol->Symbol().SymbolIndex());
        return stops;
    }
    Vec3 PlaceOf(int i) const { return _areaSymbolList[i]->GetNode().GetPlace().position; }

private:
    int AreaSymbolCount() const override { return 5; }
    void InitAllSymbolList() override {
        // Nine symbols for five places: the first five are put up at the start, and four wait.
        for (const int stop : {0, 0, 0, 1, 1, 1, 2, 2, 2}) // so many of a kind can stand there at once
            InitSingleSymbol(stop, "Game/PuzzleSymbol");
    }
    void InitActiveSymbolList() override {
        for (int i = 0; i < AreaSymbolCount(); ++i)
            AddAreaSymbol(i, SpinDirection::Down);
    }
    void PlaceSymbols() override {
        // Lays the symbols out along x instead of y. With a distance of 208 and no shift they
        // stand at 0, 208, 416 and so on, and the shift moves them all together.
        for (int place = 0; const PuzzleSymbolBase* symbol : _areaSymbolList)
            symbol->GetNode().SetPosition({static_cast<float>(place++) * _rowDistance + _shift, 0, 0});
    }
    // Counts in the pool above, where 8 is the last symbol, one of stop 2. That is why Enter
    // brings a 2 to the front.
    int GetNextStopIndexForArea(SpinDirection) override { return 8; }
};
COMPONENT_TYPE(QueueReel)

struct OtherReels : TestMachine {
    template <class Reel>
    Reel& Create() {
        const std::string name(Reel::StaticType().name);
        const auto game = ReadMachine("M87");
        // The reader is kept by the world after Create has returned, so it holds copies of game
        // and name.
        world.content.SetReader([game, name](const std::string& path) {
            if (path != "Test/" + name + ".json")
                return game(path);
            std::string reel = *game("Game/ReelNarrow.json");
            // Includes the quotes and the colon, so that just the component's key is renamed in
            // the copied template.
            const std::string own = "\"PuzzleReel\":";
            return std::optional(reel.replace(reel.find(own), own.size(), "\"" + name + "\":"));
        });
        // The reader has to be set by now, and the view must exist before the reel can be hung
        // under it.
        Enter("M87");
        Reel& reel = *Instantiate("Test/" + name + ".json", &machine.View()->GetNode())->template Get<Reel>();
        reel.Init(*machine.View(), machine.MachineConfig().ReelConfig.GetExtraReel());
        return reel;
    }
};

TEST_F(OtherReels, TurnByThemselvesAndLandBeforeTheMachinesOwn) {
    TowerReel& tower = Create<TowerReel>();
    const int count = machine.MachineConfig().ReelConfig.GetExtraReel().SymbolCount();
    // Two full turns, so that the step from the last stop back to 0 is covered twice.
    for (int turn = 0, last = tower.GetCurrentStopIndex(); turn < 2 * count; ++turn) {
        while (tower.GetCurrentStopIndex() == last)
            world.Frame(1 / 60.0);
        ASSERT_EQ(tower.GetCurrentStopIndex(), (last + 1) % count);
        last = tower.GetCurrentStopIndex();
    }

    machine.SpinButtonDown();
    bool hasHalted = false;
    tower.SetResult(machine.GetCurSpinResult(), nullptr);
    tower.Spin(3, SpinDirection::Down, 0.1f, [&hasHalted](PuzzleReel&) { hasHalted = true; });
    while (!hasHalted)
        world.Frame(1 / 60.0);
    EXPECT_EQ(tower.GetCurrentStopIndex(), 3);
    EXPECT_TRUE(tower.hasLanded);
    // The machine's own first reel is still turning, so the tower hasn't waited for it.
    EXPECT_TRUE(machine.View()->ReelList()[0]->IsSpinning());
}

TEST_F(OtherReels, StandWhereTheyWantInAnOrderOfTheirOwn) {
    QueueReel& queue = Create<QueueReel>();
    EXPECT_EQ(queue.Stops(), (std::vector{0, 0, 0, 1, 1}));
    queue.MoveOn();
    // A little longer than the slide of half a second, so the row has come to rest one place on.
    Play(0.6);
    EXPECT_FLOAT_EQ(queue.PlaceOf(0).x, 208);
    queue.Enter();
    // The new symbol takes the front, the others move up one place and the last 1 drops out.
    EXPECT_EQ(queue.Stops(), (std::vector{2, 0, 0, 0, 1}));
}

} // namespace
