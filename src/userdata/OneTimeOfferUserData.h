#pragma once
#include <nlohmann/json_fwd.hpp>

#include <cstdint>

// How far the player is with the one-time offer. Stamps are seconds since 1970; 0: not begun.
struct OneTimeOfferUserData {
    std::uint64_t EndStartDuationStamp = 0; // until then, if nothing was bought, the first product is offered
    std::uint64_t TirggerCoodEndStamp = 0;  // until then it isn't triggered again
    std::uint64_t EndShowStamp = 0;         // until then it can be bought
    int ReTriggerTimes = 0;                 // left
    int PaidIndex = -1;                     // of the product bought last; -1: none
    int CloseStoreTimes = 0, OutOfCreditsTimes = 0, LoginTimes = 0,
        InMainMapTimes = 0; // since last shown there
    int ConfigIndex = 0;    // the player's row of the offers' table

    bool IsAllPaid(int allCount) const { return PaidIndex >= allCount - 1; }
    bool IsAnyPaid() const { return PaidIndex != -1; }

    friend bool operator==(const OneTimeOfferUserData&, const OneTimeOfferUserData&) = default;
    friend void to_json(nlohmann::ordered_json& json, const OneTimeOfferUserData& offer);
    friend void from_json(const nlohmann::ordered_json& json, OneTimeOfferUserData& offer);
};
