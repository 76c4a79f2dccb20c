#pragma once
#include "activities/rules/ActivityBase.h"
#include "tables/CashbackOpenMachineActivityData.h"

#include <memory>
#include <optional>

struct BookedRound;
struct BuySuccessEvent;
struct IAPData;

// In one machine a share of what players win comes back to those who have bought a buff for it: it comes with
// packages of the store, for some minutes. The highest one runs first, and lower ones wait for it. What they
// earn is collected when one has run out; what is left at the end of the event is lost.
class PayMachineCashBackActivity : public ActivityBase {
public:
    using ActivityBase::ActivityBase;

    bool OpenActivity() override; // not without its table and its machine
    bool IsFirstOpen() const override;
    void FreshData() override;
    void Tick(float seconds) override;

    int MachineId() const;
    const std::string& MachineName() const { return _machine; }
    bool IsMachineShown() const;
    const std::vector<CashbackOpenMachineActivityData>& Buffs() const { return _buffs->DataArray; }

    bool IsBuffActive() const;
    float Bonus() const;           // the share that comes back now
    float LastBonus() const;       // the highest that has been bought
    std::uint64_t EndTime() const; // of the last buff; long past if there is none
    std::uint64_t UnCollectPrize() const;
    bool CouldCollect() const { return _couldCollect && UnCollectPrize() > 0; }
    void CollectPrize();

    // What comes with a purchase. It counts as long as the event lasts that has sold it, also while that has
    // not opened yet.
    struct Buff {
        float Share;
        std::uint64_t Minutes;
    };
    static std::optional<Buff> GetBoughtBuff(const IAPData& purchase);
    static void PurchaseSuccess(const BuySuccessEvent& event); // gives it

private:
    void NotePurchase(IAPData& purchase) const;
    void PostSpin(const BookedRound& round) const;

    std::shared_ptr<const CashbackOpenMachineActivitySheet> _buffs;
    std::string _machine;
    bool _couldCollect = false; // a buff has run out since the last time
};
