/*
 * Plans a whole way to the last cell by weighted draws, then hands out its rolls one by one. The
 * length of a single plan is random, so the constructor draws one after another until the number
 * of rolls fits, and gives up after a fixed number of tries. From then on nothing is drawn anew:
 * GetNext only takes from the front.
 */
#include "activities/snakes/rules/NewSnakeLadderGame.h"

#include "utility/RandomUtility.h"

#include <algorithm>
#include <cstdlib>

namespace {

constexpr int kSides = 6, kMostRepeats = 3; // sixes may come more often
constexpr int kTries = 200;

using Rolls = std::deque<NewSnakeLadderGame::Roll>;

Rolls CalculatePath(
    const NewSnakeLadderConfig& config,
    const NewSnakeLadderLevelConfig& board,
    const NewSnakeLadderGameData& data) {
    const auto& difficulty = config.game_difficulty_config;
    const int destination = board.Destination();
    Rolls path;
    int more = 0; // weight of boxes
    int previous = 0, repeats = 0;
    for (int position = data.currentCell; position < destination;) {
        int weights[kSides], total = 0;
        for (int side = 1; side <= kSides; ++side) {
            int& weight = weights[side - 1] = 1; // of rolls beyond the last cell
            if (position + side <= destination) {
                const auto& cell = board.Cell(position + side);
                weight = data.removeSnakes && cell.IsLadder()
                    ? difficulty.use_remove_snakes_all_ladders_weight_down
                    : cell.weight + (cell.cell_level >= 1 ? more : 0);
            }
            total += weight;
        }
        const int drawn = total == 0 ? 0 : RandomUtility::RandomRangeWithoutRandomGenerator(0, total);
        int dice = 1;
        // Walks the running sum up to the drawn number. With weights 2, 0, 5, 1, 1, 1 and 4 drawn,
        // the sum goes 2, 2, 7 and dice ends at 3.
        for (int sum = weights[0]; sum < drawn; sum += weights[dice++]) {
        }
        if (dice != previous) {
            repeats = 1;
        } else if (dice < kSides && repeats == kMostRepeats) {
            // After 2, 2, 2 a fourth 2 becomes a 3. As sixes are exempt, this can't go past the
            // last side.
            ++dice;
            repeats = 1;
        } else {
            ++repeats;
        }
        previous = dice;
        position = std::min(position + dice, destination);
        path.push_back({position, dice});

        const auto& cell = board.Cell(position);
        if (cell.IsLadder() || (cell.IsSnake() && !data.removeSnakes))
            position = cell.skip_to;
        if (cell.IsSnake() && !data.removeSnakes)
            more = difficulty.meet_snake_next_reward_weight_up;
        // Looks at the cell after the jump: the extra weight that a snake brings lasts until the
        // piece comes to rest on a box, which may be at that snake's tail.
        if (board.Cell(position).cell_level >= 1)
            more = 0;
    }
    return path;
}

} // namespace

NewSnakeLadderGame::NewSnakeLadderGame(
    const NewSnakeLadderConfig& config,
    const NewSnakeLadderLevelConfig& board,
    const NewSnakeLadderGameData& data)
    : _data(data) {
    const auto length = [](const Rolls& path) { return static_cast<int>(path.size()); };
    _path = CalculatePath(config, board, data);
    if (data.removeSnakes) { // then a short way is as good as a planned one
        for (int i = 0; i < kTries; ++i) {
            if (length(_path) <= data.maxStep)
                return;
            _path = CalculatePath(config, board, data);
        }
    }
    const auto distance = [&](const Rolls& path) {
        // With 10 to 15 rolls asked for, the middle is 12: a plan of 8 is 4 off and beats one of
        // 17, which is 5 off. The nearest one stays if no try fits.
        return std::abs(length(path) - (data.minStep + data.maxStep) / 2);
    };
    for (int i = 0; i < kTries; ++i) {
        Rolls path = CalculatePath(config, board, data);
        const bool isExpected = length(path) >= data.minStep && length(path) <= data.maxStep;
        if (isExpected || distance(path) < distance(_path))
            _path = std::move(path);
        if (isExpected)
            return;
    }
}

NewSnakeLadderGame::Roll NewSnakeLadderGame::GetNext() {
    const Roll next = _path.front();
    _path.pop_front();
    return next;
}
