#pragma once
#include "activities/rules/ActivityBase.h"
#include "engine/core/Event.h"
#include "tables/ChargeActivityData.h"

#include <memory>

struct GrantedPurchase;
struct IAPCatalogData;
struct IAPData;

// Four packs of credits that are taken one after the other; some are free. What they cost and bring goes by
// what the player has paid so far.
//
// A purchase gets what was shown, whenever the payment comes. It moves the chain if its pack is still the
// next one of the same run.
class ChargeActivity : public ActivityBase {
public:
    static constexpr int PackCount = 4;
    using ActivityBase::ActivityBase;

    bool OpenActivity() override; // not without its table
    bool IsFirstOpen() const override;
    void FreshData() override;
    bool CanBillBoard() const override { return CanBuy(); }
    bool ShouldPopActiveWindow() const override; // by itself at most once in five minutes

    static int CurCount(); // that are taken; also the next one's index
    static bool CanBuy() { return CurCount() < PackCount; }

    // By index.
    std::uint64_t GetCredits(int pack) const;
    std::string GetProductId(int pack) const; // empty for a free one
    bool IsFree(int pack) const { return _packs->DataArray[static_cast<std::size_t>(pack)].IsFree; }
    void StartPurchase(int pack);

    void NotePurchase(IAPData& purchase) const;
    static GrantedPurchase Grant(const IAPCatalogData& row, const IAPData& purchase);

    engine::Event<> OnActivityStateChange; // the chain has moved

private:
    static void TurnNextCharge(std::uint64_t credits); // that the next pack has brought

    std::shared_ptr<const ChargeActivitySheet> _packs;
};
