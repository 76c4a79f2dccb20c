#pragma once
#include "assets/SettingBundles.h"
#include "config/ConfigTable.h"
#include "config/IAPConfig.h"
#include "tables/DiscountData.h"
#include "userdata/Discount.h"

struct ActivityStateChangeEvent;
struct IAPData;
struct LoadSceneFinishedEvent;
struct PaySuccessEvent;

// Discounts: more credits for what players buy, offered for some time. Each row of the table is one, and
// begins for a player by the rule of its type. A discount counts while it is booked: during a visit to the
// store that is made for its sake. The first purchase of the visit that is paid uses it up.
//
// Whoever pays gets what he was shown, even if the discount has ended since.
class DiscountManager : public ConfigTable<DiscountManager, DiscountData, IAPConfig> {
public:
    static constexpr const char* Name = "Discount";

    void Init();

    // By its id, 0 for none. It stays booked until the visit ends, or the discount does.
    void EnterBigStore(int discountId) { _bookToUse = discountId; }
    void ExitBigStore() { _bookToUse = 0; }

    const Discount* GetDiscountById(int id) const; // null if the player has none with this id
    bool HasBookToUseDiscount() const { return GetBookToUseDiscount() != nullptr; }
    const Discount* GetBookToUseDiscount() const; // null without one
    int GetBookToUseDiscountId() const;           // 0 without one
    int GetEventDiscountId() const;               // that an open event has brought; 0 for none
    float GetDiscountFactor() const; // of the credits that a purchase would bring now, events included
    static int GetDiscountIdOf(const IAPData& purchase); // that it was shown with; 0 for none
    static bool HaveSameDiscount(const IAPData& one, const IAPData& other);
    static bool IsOnOffer(const Discount& discount); // it is effective, and no open purchase uses it

    const SettingBundles& Assets() const { return _assets; }

    engine::Event<const Discount&> UseDiscountSuccess;
    engine::Event<> BookToUsedDiscountOverdue; // it has ended while the player was in the store

private:
    void UpdateAllDiscount();
    void GenerateDiscounts();
    void SyncMailInfo();
    void WaitForNextEnd();
    void OnPaySuccess(const PaySuccessEvent& event);
    void OnSettingChange();
    void OnLoadSceneFinished(const LoadSceneFinishedEvent&);
    void OnActivityStateChange(const ActivityStateChangeEvent& event);

    SettingBundles _assets{"new_discountsetting"};
    bool _hasStarted = false; // before, the server's copy may still take the place of the account
    int _bookToUse = 0;
    int _tickerIndex = -1; // of the next end
};
