#pragma once
#include <cstdint>

struct IAPCatalogData;
enum class CreditsChangeSource;

// The bookkeeping of purchases. Whoever grants one holds a SaveOnce around it all.
namespace SaveBuyItem {

// Bought credits, and the luck that comes with them. Those without the promotion decide about the luck of the
// later periods.
void PayCredits(
    const IAPCatalogData& row,
    std::uint64_t credits,
    std::uint64_t withoutPromotion,
    CreditsChangeSource source);

// Credits that a feature has worked out itself, with the luck that they bring, and others that bring none.
void AddCreditsAndLucky(const IAPCatalogData& row, std::uint64_t credits, std::uint64_t withoutLuck = 0);

// What every purchase does, whatever was bought.
void SaveBuyItemToData(const IAPCatalogData& row);

} // namespace SaveBuyItem
