#include "demo/DemoMachine.h"
#include "demo/DemoReel.h"
#include "engine/core/Bundle.h"
#include "engine/core/Node.h"
#include "engine/core/Template.h"
#include "engine/core/World.h"
#include "engine/view/DrawOrder.h"
#include "engine/view/Text.h"
#include "framework/TovrelEventManager.h"
#include "tests/TestGame.h"

#include <gtest/gtest.h>

#include <set>

using namespace engine;

namespace {

struct Listener : Object {
    void OnRound(const DemoRoundEnded& event) {
        last = event;
        ++rounds;
    }

    DemoRoundEnded last{};
    int rounds = 0;
};

struct Machine : testing::Test, TestGame {
    Machine() {
        const auto bundle = Bundle::Open(BUILD_FOLDER "/content/resources.bundle");
        world.content.SetReader(Content::From(bundle));
        machine = Instantiate("Demo/Machine.json");
        TovrelEventManager::instance().AddListener(&listener, &Listener::OnRound);
        world.Frame(1 / 60.0);
    }

    void Tap(const char* path) {
        const Vec2 place = machine->Find(path)->WorldPosition();
        world.input.Press(place);
        world.input.Release(place);
        world.Frame(1 / 60.0);
    }

    int Credits() {
        std::string text = machine->Find("Top/Credits/Amount")->Get<Text>()->text;
        std::erase(text, ',');
        return std::stoi(text);
    }

    bool IsMiddleLineEqual() {
        std::set<std::string> symbols;
        for (const char* reel : {"1", "2", "3"})
            symbols.insert(machine->Find("Cabinet/Reels")->Find(reel)->Get<DemoReel>()->Symbol(0));
        symbols.erase("Wild");
        return symbols.size() <= 1;
    }

    Listener listener;
    Node* machine = nullptr;
};

// A round on screen depends on taps, reels, animations, their events and a count-down.
TEST_F(Machine, PlaysRoundsWithoutAScreen) {
    const Node* bonus = machine->Find("Bonus");
    int wins = 0, bonuses = 0;
    for (int round = 1; round <= 60; ++round) {
        const int credits = Credits();
        const double start = world.clock.Time();
        Tap("Bottom/Spin");
        while (listener.rounds < round && !bonus->IsActive())
            world.Frame(1 / 60.0);
        if (bonus->IsActive()) {
            EXPECT_NE(
                HitTest(world, machine->Find("Bottom/Spin")->WorldPosition()), machine->Find("Bottom/Spin"));
            if (++bonuses % 2 == 0) { // else its time runs out
                const double tapped = world.clock.Time();
                while (bonus->IsActive()) { // an impatient player
                    Tap("Bonus/Frame/Close");
                    ASSERT_LT(world.clock.Time(), tapped + 0.25);
                }
            }
        }
        while (listener.rounds < round) {
            world.Frame(1 / 60.0);
            ASSERT_LT(world.clock.Time(), start + 20);
        }
        EXPECT_FALSE(bonus->IsActive());
        EXPECT_EQ(listener.last.hadBonus, IsMiddleLineEqual());
        wins += listener.last.win > 0;
        while (world.clock.Time() < start + 2) // the numbers have counted to their end
            world.Frame(1 / 60.0);
        EXPECT_EQ(Credits(), credits - 100 + listener.last.win) << "round " << round;
    }
    EXPECT_GT(wins, bonuses);
    EXPECT_GT(bonuses, 1);
    EXPECT_EQ(world.content.Problems(), std::vector<std::string>());
}

TEST_F(Machine, GivesAGiftOnceADay) {
    const Node* gift = machine->Find("Top/Gift/Take");
    const double start = world.clock.Time();
    constexpr double kDay = 24 * 3600;
    for (int day = 0; day < 7; ++day) {
        ASSERT_TRUE(gift->IsActive()) << "day " << day;
        const int credits = Credits();
        Tap("Top/Gift/Take");
        Play(10);
        EXPECT_FALSE(gift->IsActive());
        EXPECT_EQ(Credits(), credits + 5000);
        Play(start + (day + 1) * kDay - world.clock.Time(), 1);
    }
}

} // namespace
