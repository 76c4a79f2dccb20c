/*
 * Throws two dice along ways that are drawn together at random, sets them burning shortly after
 * they leave, and later sends both to their places. Roll and Collect start a die without waiting
 * for it and join the two at the end, so the pair is done when the slower die is.
 */
#include "machine/bonus_views/PuzzleDices.h"

#include "machine/bonus_views/PuzzleDice.h"
#include "utility/RandomUtility.h"

using namespace engine;

COMPONENT_TYPE(PuzzleDices, FIELD(_puzzleDice1), FIELD(_puzzleDice2))

namespace {

constexpr float kIgnition = 0.1f; // seconds after the throw

// Ways of the first die to fly, and those of the second that don't cross them.
struct Ways {
    int left;
    std::vector<int> right;
};
const Ways kWays[] = {{1, {4}}, {6, {2, 4}}, {5, {3, 4}}};

} // namespace

void PuzzleDices::Wait() {
    _puzzleDice1->Wait(1);
    _puzzleDice2->Wait(2);
}

Step PuzzleDices::Roll(int face1, int face2, bool isHot) {
    // Two draws: first a row, then one of its partners. The row {6, {2, 4}} sends the first die
    // along 6 and the second along 2 or 4.
    const Ways& ways = RandomUtility::RandomIndexWithoutRandomGenerator(kWays);
    const int right = RandomUtility::RandomIndexWithoutRandomGenerator(ways.right);
    const StepHandle first = Start(_puzzleDice1->Roll(face1, ways.left, isHot));
    const StepHandle second = Start(_puzzleDice2->Roll(face2, right, isHot));
    co_await Seconds(kIgnition);
    _puzzleDice1->Burn(isHot);
    _puzzleDice2->Burn(isHot);
    co_await Until([&first, &second] { return !first.IsRunning() && !second.IsRunning(); });
}

Step PuzzleDices::Collect(Vec2 place1, Vec2 place2) {
    const StepHandle second = Start(_puzzleDice2->Collect(place2));
    co_await _puzzleDice1->Collect(place1);
    co_await Until([&second] { return !second.IsRunning(); });
}
