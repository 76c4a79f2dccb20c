#pragma once
#include "activities/rules/ActivityBase.h"
#include "engine/core/Enum.h"
#include "engine/core/Event.h"
#include "tables/DoubleSpecialWinData.h"

#include <memory>

struct BuySuccessEvent;
struct IAPData;

ENUM(DoubleSpecialWinBuff, NoActivity, CanAdd, Valid, Used) // of today

// On each day of its table the first purchase brings a buff until midnight: the next special win is paid a
// second time. The player's long luck changes by the factor of the day.
//
// A purchase brings what was shown, also if the payment comes before the event has opened again.
class DoubleSpecialWinActivity : public ActivityBase {
public:
    using ActivityBase::ActivityBase;

    bool OpenActivity() override;                // not without its table
    void FreshData() override;                   // also when a day begins
    bool ShouldPopActiveWindow() const override; // while a purchase brings what it promises

    DoubleSpecialWinBuff GetBuffState() const;
    static std::uint64_t EndOfToday(); // seconds since 1970

    static void OnBuySuccess(const BuySuccessEvent& event); // whether it is open or not
    bool TryUseBuff(std::uint64_t win);                     // whether it was paid again; saved with the round

    engine::Event<> OnBuffStateChange, OnAddBuff;

private:
    void NotePurchase(IAPData& purchase) const;
    const DoubleSpecialWinData* GetTodayData() const; // null for a day without a buff

    std::shared_ptr<const DoubleSpecialWinSheet> _sheet;
};
