#pragma once
#include "engine/core/Enum.h"
#include "shell/windows/PopUpControler.h"
#include "store/StoreTipsExtraGrid.h"

class NumberTickHandler;

ENUM(StoreTipType, None, Waiting, Cancle, Success, Failed, Discount)

// Tells where a purchase stands, over everything that is open. There is one for the whole run, and it shows
// one thing at a time; that a discount was used comes after what was bought.
class StoreTips : public PopUpControler {
    COMPONENT(StoreTips, PopUpControler)
public:
    void Open() override { Show(); }
    void Close() override;

    void
    ShowTips(StoreTipType type, std::uint64_t credits = 0, const std::vector<PurchaseExtra>& extras = {});
    void HideAllTips();
    StoreTipType Shown() const { return _shown; }

private:
    void ShowPurchase(std::uint64_t credits, const std::vector<PurchaseExtra>& extras);

    std::vector<engine::Ref<engine::Node>> _tips; // by type, from Waiting on
    engine::Ref<NumberTickHandler> Coins;         // that were bought
    engine::Ref<engine::Node> extraScrollView;    // the row of what came with them
    StoreTipType _shown = StoreTipType::None, AfterSuccessType = StoreTipType::None;
};
