#pragma once
#include <nlohmann/json_fwd.hpp>

// A pool as the player's account knows it.
struct JackpotData {
    int CurrentBonus = 0, NextBonus = 0;
    friend bool operator==(const JackpotData&, const JackpotData&) = default;

    friend void to_json(nlohmann::ordered_json& json, const JackpotData& data);
    friend void from_json(const nlohmann::ordered_json& json, JackpotData& data);
};
