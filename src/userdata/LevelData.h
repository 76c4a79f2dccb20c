#pragma once
#include <nlohmann/json_fwd.hpp>

#include <compare>

// A level and the points collected towards the next. Experience has always been counted in single precision.
struct LevelData {
    float Level = 1, LevelPoint = 0;
    friend auto operator<=>(const LevelData&, const LevelData&) = default; // by level, then by points

    friend void to_json(nlohmann::ordered_json& json, const LevelData& level);
    friend void from_json(const nlohmann::ordered_json& json, LevelData& level);
};
