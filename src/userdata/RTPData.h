#pragma once
#include <nlohmann/json_fwd.hpp>

#include <cstdint>

// What one bet amount has cost and won in a cell of the tree that chooses how lucky a spin is.
struct RTPData {
    std::uint64_t Bet = 0, Win = 0;
    int SpinTimes = 0;
    float PreRTP = 0; // what the cell had returned when the last spin was drawn

    friend bool operator==(const RTPData&, const RTPData&) = default;
    friend void to_json(nlohmann::ordered_json& json, const RTPData& data);
    friend void from_json(const nlohmann::ordered_json& json, RTPData& data);
};
