#pragma once
#include <cstdint>
#include <string>

enum class CreditsChangeSource;
enum class CurrencyType;

struct CreditsChangeEvent {
    std::int64_t ChangeValue; // 0 from the source None only asks for fresh displays
    CreditsChangeSource Source;
};
struct GiftEvent {};         // credits, other gifts or mail have come, and not from a round
struct CreditsLimboEvent {}; // a payment has left few credits; comes after its CreditsChangeEvent
struct OutOfCreditsEvent {
    std::uint64_t UserCreditsNumWhenBackrupt;
};

// Coins fly to the credits display, which then counts.
struct CollectingCoinsEffectEvent {
    std::int64_t TargetCredits; // 0 or less: what the player has
};
struct CoinTextTickEvent {          // only counts
    float CurrentTextAnimationTime; // seconds
    std::int64_t TargetCredits;     // 0 or less: what the player has
};

struct CurrencyChangeEvent { // of a currency other than credits
    CurrencyType Type;
    std::int64_t ChangeValue;
    std::string Reason;
};
