#pragma once
#include "assets/SettingBundles.h"
#include "config/ConfigTable.h"
#include "config/IAPConfig.h"
#include "framework/Callback.h"
#include "tables/DealData.h"

#include <string>
#include <vector>

// A tile of the store's deals.
struct DealItemDataBase {
    DealData Data;
    std::uint64_t endTime = 0; // seconds since 1970; 0 for none
    std::string productId;     // whose price the tile may show; empty if it sells nothing by itself
    Callback<> onClick;        // null if it leads nowhere
};

// The deals that this player is offered now, the most important first. The list is made anew whenever
// something changes that it depends on. A kind of deal is a line in the source file.
class DealManager : public ConfigTable<DealManager, DealData, IAPConfig> {
public:
    static constexpr const char* Name = "Deal";

    void Init();

    const std::vector<DealItemDataBase>& GetDealItemDatas() const { return _itemDatas; }
    engine::Event<> OnItemDataFresh; // the list is a new one

    // The one whose end the bars count down to; null if there is none.
    const DealItemDataBase* GetFirstCountDownDeal() const;

    const SettingBundles& Assets() const { return _assets; }

private:
    void OnSettingChange();
    template <class Change>
    void OnChange(const Change&) {
        FreshItemDatas();
    }
    void FreshItemDatas();

    SettingBundles _assets{"new_dealsetting"};
    std::vector<DealItemDataBase> _itemDatas;
};
