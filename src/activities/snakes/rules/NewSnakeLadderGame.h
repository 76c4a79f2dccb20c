#pragma once
#include "activities/snakes/rules/NewSnakeLadderConfig.h"

#include <deque>

struct NewSnakeLadderGameData {
    int minStep = 0, maxStep = 0; // rolls that it may take to the last cell
    int currentCell = 1;
    bool removeSnakes = false;
};

// All rolls to the end of a board, planned beforehand so that there are as many as the board asks for.
class NewSnakeLadderGame {
public:
    struct Roll {
        int cell; // where it leads, before any snake or ladder; never beyond the last one
        int dice;
    };

    NewSnakeLadderGame(
        const NewSnakeLadderConfig& config,
        const NewSnakeLadderLevelConfig& board,
        const NewSnakeLadderGameData& data);

    const std::deque<Roll>& Path() const { return _path; }       // the next one first
    const NewSnakeLadderGameData& Data() const { return _data; } // as it was planned, whatever clocks say
    Roll GetNext(); // there is one until the last cell is reached

private:
    std::deque<Roll> _path;
    NewSnakeLadderGameData _data;
};
