#pragma once
#include "activities/rules/ActivityBase.h"
#include "engine/core/Enum.h"
#include "framework/Callback.h"

#include <map>
#include <string>
#include <vector>

struct BuySuccessEvent;
struct IAPCatalogData;
struct IAPData;

// What the player has of a machine for those who have paid.
// Hide: he has not paid enough. Lock: one of its products opens it. Unlock: the lobby has still to show that
// its lock falls.
ENUM(PayMachineDisplayState, Hide, Lock, Unlock, Open)

struct PayMachineInfo {
    std::string machineName;
    float targetPrice = 0;             // dollars that the player must have paid so far
    std::vector<int> unlockProductIds; // without any it is open from that price on

    PayMachineDisplayState GetInitState() const;
};

// Brings machines into the lobby for players who have paid. What they have opened stays open until the end of
// the event, also when the player's data are loaded again.
class PayMachineActivity : public ActivityBase {
public:
    using ActivityBase::ActivityBase;

    bool OpenActivity() override; // not without its table
    void CloseActivity() override;
    bool IsFirstOpen() const override;
    void FreshData() override;
    // Only players who see one of its machines are told about them, until all that they see are open.
    bool CanBillBoard() const override;

    const PayMachineInfo* GetPayMachineInfoByMachineName(const std::string& machineName) const;
    PayMachineDisplayState ActivityState() const { return _activityState; }

    void HandlePayMachineState(const IAPCatalogData& iap);
    void UpdateActivityState();
    Callback<PayMachineDisplayState> onActivityStateChange;

    static void OnBuySuccess(const BuySuccessEvent& event); // whether it is open or not

private:
    void NotePurchase(IAPData& purchase) const;
    bool ShowPaidMachines(); // whether there were any to show
    static PayMachineDisplayState HighestState();

    std::map<std::string, PayMachineInfo> _payMachineInfos;
    // The highest of all machines. Nobody is told any more once one is open.
    PayMachineDisplayState _activityState = PayMachineDisplayState::Hide;
};
