#pragma once
#include "utility/DateTime.h"

#include <nlohmann/json_fwd.hpp>

// Players who bet alike compete with each other.
enum class TournamentMatchSection { Small = 1, Normal, Big };

// What the player has won in the current round of a section.
struct TournamentScoreInfor {
    DateTime WriteTime;
    float LastTime = 0; // seconds that the round still had then
    std::uint64_t AllScore = 0;

    friend bool operator==(const TournamentScoreInfor&, const TournamentScoreInfor&) = default;
    friend void to_json(nlohmann::ordered_json& json, const TournamentScoreInfor& score);
    friend void from_json(const nlohmann::ordered_json& json, TournamentScoreInfor& score);
};
