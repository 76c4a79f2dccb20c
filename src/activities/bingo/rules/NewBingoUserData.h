#pragma once
#include "activities/props/rules/PropsUserData.h"

#include <span>
#include <string>

// What a player has in a run of bingo. It begins with a new card. Cell i of the card is in row i / 5 and
// column i % 5; column c has numbers from 15 * c + 1 on, and the middle one, 0, is free.
struct NewBingoUserData : PropsUserData {
    static constexpr int MAP_BINGOES_COUNT = 25;
    static constexpr int kColumns = 5, kNumbersOfColumn = 15, kNumbers = kColumns * kNumbersOfColumn;

    NewBingoUserData() { RefreshNewMapBingoes(); }
    void RefreshNewMapBingoes();  // deals a card
    std::string ToString() const; // for testers

    std::int32_t UseBallTimes = 0; // balls that were drawn
    std::uint8_t SmallLevel = 0;   // within the level, from 0 on
    std::uint8_t WinType = 0;      // the pattern that the balls are to complete
    std::vector<std::uint8_t> MapBingoes;
    std::vector<std::uint8_t> CollectedBingoes; // 0, then the balls in the order in which they came
    std::vector<std::uint8_t> MapTreasures;     // three numbers of the card
};

// As the account's record keeps it.
namespace NewBingoUserDataManager {

std::vector<std::uint8_t> EncodedUserData(const NewBingoUserData& data);
// Too few bytes are a new record; of damaged ones it has what comes before the damage.
NewBingoUserData DecodeUserData(std::span<const std::uint8_t> bytes);

} // namespace NewBingoUserDataManager
