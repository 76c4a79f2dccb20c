#pragma once
#include "activities/props/rules/PropsUserData.h"

#include <span>
#include <string>

// What a player has in a run on the boards with snakes and ladders. Cells are counted from 1 on.
struct NewSnakeLadderUserData : PropsUserData {
    std::string ToString() const; // for testers

    std::uint32_t ChessPlace = 1;                                // the piece's cell
    std::uint32_t StepCount = 0, RollDiceCount = 0;              // on this board
    std::int32_t CurrentDifficulty = 0, NextLevelDifficulty = 0; // rolls more than the board plans
    bool Joined = false;                                         // the player has rolled
};

// As the account's record keeps it.
namespace NewSnakeLadderDataManager {

std::vector<std::uint8_t> EncodedUserData(const NewSnakeLadderUserData& data);
// Too few bytes are a new record; of damaged ones it has what comes before the damage.
NewSnakeLadderUserData DecodedUserData(std::span<const std::uint8_t> bytes);

} // namespace NewSnakeLadderDataManager
