#pragma once
#include "core/spin/TrialRecords.h"

#include <ostream>

namespace engine {
class World;
} // namespace engine

struct TestMachine;

// Views that stand in for those of all bonus games, on every machine. They play nothing, but pay what their
// game's view would, and turn the machine's reels as far as the game does.
void BringBonusViews(engine::World& world);
int CountPlayedBonusViews(); // from their entrance to their end, since it was asked before

// A round in which a spin starts a bonus game.
struct BonusTrigger {
    const char* machine;
    SmallGameState game;
    int views = 0;                                // that are played in it; -1 for any number
    SmallGameState before = SmallGameState::None; // a game that it follows
    const char* course = "";                      // what its core tells of it
    const char* notCourse = "?";                  // and what not

    static constexpr std::uint64_t kBet = 100'000; // which all machines know
};
std::ostream& operator<<(std::ostream& text, const BonusTrigger& round);
std::string GetTestName(const BonusTrigger& round);

// With each game that there is, and in each form.
extern const std::vector<BonusTrigger> kBonusTriggers;

// What a player has who is about to play that round in the mode Normal, and what it and the next one pay in
// credits, as a simulation says.
struct FoundRound {
    TrialRecords records;
    std::uint64_t paid, paidNext;
};
std::vector<FoundRound> FindRounds(const BonusTrigger& wanted, int count);
void SetRecords(const std::string& machine, TrialRecords records); // to the player's
void FillJackpots();                                               // always alike
// Opens the machine for a rich player who is about to play that round.
void EnterBefore(const FoundRound& round, const std::string& machine, TestMachine& test);
