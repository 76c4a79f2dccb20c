#pragma once
#include <nlohmann/json_fwd.hpp>

#include <cstdint>
#include <vector>

// What the player has reached in the club. Stamps are seconds since 1970; 0: none.
struct ClubUserData {
    int BarPoints = 0;
    std::uint64_t StageOneStamp = 0, StageTwoStamp = 0; // their ends
    int LevelUpCount = 0;
    std::vector<int> SpinBetIds; // of the spins that count towards the next award
    int StartSpinLevel = 0;      // the player's level at the first of them; -1: none yet
    int CheckInDays = 0;
    std::vector<int> CollectedIndexs;  // of the levels of checking in
    std::uint64_t DailyBonusStamp = 0; // last checked in
    std::uint64_t DepositCredits = 0;  // to be collected
    int DepositClubPoints = 0;         // kept back until the server's time is known
    int DepositCardDays = 0;           // the same of cards

    friend bool operator==(const ClubUserData&, const ClubUserData&) = default;
    friend void to_json(nlohmann::ordered_json& json, const ClubUserData& club);
    friend void from_json(const nlohmann::ordered_json& json, ClubUserData& club);
};
