#pragma once
#include "utility/OrderedMap.h"

#include <cstdint>
#include <span>
#include <vector>

// What a player has in the season.
struct CardSysSeasonUserData {
    bool firstOpenAtThisCycle = true; // until the book has introduced itself
    std::int32_t starCount = 0;
    std::int32_t franticSpin = 0;        // turns of the wheel
    std::int32_t cycle = 0;              // albums that are complete
    std::int32_t betSpinTimes = 0;       // since spins have last brought a package
    std::int32_t gotFrenzyChallenge = 0; // golden cards when the player last saw the challenges
    std::uint64_t betAmountValue = 0;    // bets that no package has cost yet
    std::uint64_t useClawMachineStamp = 0;
    std::vector<std::int32_t> historyCards; // of older games
    // Challenges that wait to be paid: cards, and the number of groups for each album that was complete.
    std::vector<std::int32_t> preCollectedFrenzyChallenges;
    OrderedMap<std::int32_t, bool> collectedCards; // by id: whether it is still new to the player
    std::vector<std::uint64_t> normalWildCards, goldenWildCards, superWildCards; // their ends
};

// As the account's record keeps it.
namespace CardSysSeasonUserDataManager {

std::vector<std::uint8_t> Encode(const CardSysSeasonUserData& data);
CardSysSeasonUserData Decode(std::span<const std::uint8_t> bytes); // a new one, if they don't read

} // namespace CardSysSeasonUserDataManager
