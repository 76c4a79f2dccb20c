#pragma once
#include "engine/core/Enum.h"
#include "tables/DiscountType.h"

#include <nlohmann/json_fwd.hpp>

#include <cstdint>
#include <string>

ENUM(DiscountStatus, Idle, Effective, Used, Overdue)

// More credits for what is bought during a visit to the store, offered to one player for some time.
struct Discount {
    int Id = 0;
    ::DiscountType DiscountType = ::DiscountType::NewPlayer;
    ::DiscountStatus DiscountStatus = ::DiscountStatus::Idle;
    std::string GiftInfo;                             // the text of its mail
    float Factor = 0;                                 // of the credits
    std::uint64_t EffectiveTime = 0, EndTime = 0;     // seconds since 1970; 0: never yet
    std::string BundleName, AssetsName, DiscountIcon; // pictures, and the bundle that has them

    friend bool operator==(const Discount&, const Discount&) = default;
    friend void to_json(nlohmann::ordered_json& json, const Discount& discount);
    friend void from_json(const nlohmann::ordered_json& json, Discount& discount);
};
