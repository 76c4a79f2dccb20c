#pragma once
#include "config/ConfigTable.h"
#include "engine/core/Event.h"
#include "tables/StoreStampProductData.h"

struct BuySuccessEvent;

// The player's stamp book. Products of the table bring a stamp with each purchase, which is worth more at
// higher levels, as packages are. The fourth pays the average worth of all four at once, within the save of
// its purchase, and a new book begins.
class StoreStampManager : public ConfigTable<StoreStampManager, StoreStampProductData> {
public:
    static constexpr const char* Name = "StoreStampProduct";
    static constexpr int STAMP_COUNT = 4;

    void Init();

    int GetStampCount() const;
    std::uint64_t GetCurrentRewards() const;       // the average worth of a stamp so far
    std::uint64_t GetExpiredDateTimeStamp() const; // in seconds since 1970: shown, but no stamp is ever lost

    // How many stamps the book has with the new one, and what they are worth. The fourth is in it still.
    engine::Event<int, std::uint64_t> onStoreStampCountChangeEvent;

private:
    void OnBuySuccess(const BuySuccessEvent& event);
};
