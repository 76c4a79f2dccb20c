#pragma once
#include <cstdint>
#include <vector>

// What both events with props keep of a run. Dice are the balls of bingo; prop A is the Booster, B the super
// dice or super balls, C what helps at the board.
struct PropsUserData {
    bool NeedTutorial = false;
    bool PurchasedPropA = false, PurchasedPropB = false, PurchasedPropC = false; // in this run
    std::uint8_t MissionState = 0;                                               // a SprintState
    std::int32_t Level = 0;          // counted from 0, over all cycles
    std::uint8_t MissionType = 1;    // of the mission that is counted, from 1 on
    std::uint8_t InflationIndex = 0; // the player's row when the cycle began
    std::uint16_t DiceProgressPermill = 0;
    std::uint32_t MissionValue = 0;
    std::uint32_t DiceNum = 0;
    std::uint64_t PropAValue = 0, PropCValue = 0; // when they end, or have ended
    std::uint64_t PropBValue = 0;                 // so many are left
    std::uint64_t FinalPrize = 0;                 // of the cycle, of which all other prizes are shares
    std::vector<std::uint16_t> UnUsedPropAs, UnUsedPropCs; // seconds that were bought and haven't begun
};
