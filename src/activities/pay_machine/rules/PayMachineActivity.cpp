/*
 * Keeps a state for each machine in the player's data. Within a run it only rises: from Hide to
 * Lock or Unlock once enough has been paid, and from Lock to Unlock when one of the machine's
 * products is bought. OpenActivity reads the table first, since the other steps go through its
 * rows. NotePurchase marks a purchase with its machines and its run, so that OnBuySuccess can
 * still honour it while the event is closed. Changes are saved before the listeners and the lobby
 * are told.
 */
#include "activities/pay_machine/rules/PayMachineActivity.h"

#include "activities/rules/ActivityManager.h"
#include "assets/ActivityAssetManager.h"
#include "config/ActivityConfig.h"
#include "engine/core/World.h"
#include "events/ActivityEvents.h"
#include "events/LobbyEvents.h"
#include "events/StoreEvents.h"
#include "framework/NetworkTimeHelper.h"
#include "framework/TovrelEventManager.h"
#include "store/rules/PurchaseGrants.h"
#include "store/rules/StoreManager.h"
#include "tables/IAPCatalogData.h"
#include "tables/PayMachineData.h"
#include "userdata/IAPData.h"
#include "userdata/UserBasicData.h"
#include "utility/NumberText.h"
#include "utility/StringParsing.h"

#include <algorithm>

namespace {

using State = PayMachineDisplayState;

// Tokens of a purchase: the machines that it opens, and the time at which the run began for the player.
constexpr const char *kMachines = "PayMachines", *kRun = "PayMachineRun";

UserBasicData& Player() {
    return UserBasicData::Instance();
}

// By machine; other machines than those of the event have none.
std::map<std::string, int>& States() {
    return *Player().PayMachineLockStateDic;
}

// An id that can't be read as a number opens nothing, and a machine without products is never
// opened by a purchase.
bool Opens(const PayMachineInfo& machine, const std::string& productId) {
    const std::optional<int> id = NumberText::Read<int>(productId);
    return id && std::ranges::count(machine.unlockProductIds, *id) > 0;
}

// The payment has come when the event isn't open yet: it opens what it would have opened.
void HandleEarlyPurchase(const IAPData& purchase) {
    // A purchase counts only for the run in which it was noted. FreshData writes a new start time,
    // after which older tokens no longer match.
    if (FindNumber(purchase, kRun) != Player().PayMachineStartTimeStamp.Get())
        return;
    for (const std::string& machine : StringUtility::Split(purchase.tokens.at(kMachines))) {
        // Uses find, as [] would add machines that the player's data don't know. Only Lock moves,
        // so a machine that is already Open doesn't fall back to Unlock.
        if (const auto state = States().find(machine);
            state != States().end() && state->second == static_cast<int>(State::Lock))
            state->second = static_cast<int>(State::Unlock);
    }
    Player().Save();
}

} // namespace

State PayMachineInfo::GetInitState() const {
    if (!Player().HasUserPaidOverDoller(targetPrice))
        return State::Hide;
    // With a price of 20 and 5 paid, the machine is hidden. With 30 paid it is locked if it has
    // products, and unlocked at once if it has none, as no purchase could open it later.
    return unlockProductIds.empty() ? State::Unlock : State::Lock;
}

bool PayMachineActivity::OpenActivity() {
    const auto sheet = ActivityAssetManager::Instance().LoadAssetFromAssetBundle<PayMachineSheet>(
        ActivityData.BundleName, std::string(ActivitiesConfig::ExcelName) + "_PayMachine");
    if (!sheet)
        return false;
    for (const PayMachineData& row : sheet->DataArray)
        _payMachineInfos[row.MachineName] = {row.MachineName, row.ShowPrice, row.UnlockProductIds};
    // At a first opening the states may still be those of an earlier run, which FreshData clears.
    // Later openings only add what the player has paid for in the meantime.
    if (!IsFirstOpen() && ShowPaidMachines())
        Player().Save();
    ActivityBase::OpenActivity();
    UpdateActivityState();
    StoreManager::Instance().NotePurchaseEvent.Add(
        this, [this](IAPData& purchase) { NotePurchase(purchase); });
    engine::World::Current().status.Add(this, "payMachines", [] { // M101:Lock
        std::vector<std::string> machines;
        for (const auto& [machine, state] : States())
            machines.push_back(machine + ":" + std::string(engine::NameOf(static_cast<State>(state))));
        return machines;
    });
    TovrelEventManager::instance().Raise(RefreshMapMachinesEvent());
    return true;
}

// When it closes only to open again the player's data may already be another's.
void PayMachineActivity::CloseActivity() {
    ActivityBase::CloseActivity();
    if (NetworkTimeHelper::Instance().GetNowTimeStampLong() > ActivityData.EndDate) {
        States().clear();
        Player().Save();
    }
    TovrelEventManager::instance().Raise(RefreshMapMachinesEvent());
}

bool PayMachineActivity::CanBillBoard() const {
    // Hide and Open together give false, Open and Lock give true, and an empty map gives false.
    return std::ranges::any_of(States(), [](const auto& machine) {
        const auto state = static_cast<State>(machine.second);
        return state != State::Hide && state != State::Open;
    });
}

bool PayMachineActivity::IsFirstOpen() const {
    // With a start at 1000 and a stamp of 900 the run is new. FreshData then writes the present
    // time, say 1200, and the next opening of the same run gives false.
    return Player().PayMachineStartTimeStamp < static_cast<std::uint64_t>(ActivityData.StartDate);
}

void PayMachineActivity::FreshData() {
    Player().PayMachineStartTimeStamp = NetworkTimeHelper::Instance().GetNowTimeStamp();
    States().clear();
    ShowPaidMachines();
    Player().Save();
}

const PayMachineInfo*
PayMachineActivity::GetPayMachineInfoByMachineName(const std::string& machineName) const {
    const auto found = _payMachineInfos.find(machineName);
    return found == _payMachineInfos.end() ? nullptr : &found->second;
}

// The payment counts among what the player has paid. It either shows a machine or opens it.
void PayMachineActivity::HandlePayMachineState(const IAPCatalogData& iap) {
    bool isChanged = false;
    for (const auto& [name, machine] : _payMachineInfos) {
        if (States()[name] == static_cast<int>(State::Lock) && Opens(machine, iap.ID)) {
            States()[name] = static_cast<int>(State::Unlock);
            isChanged = true;
        }
    }
    // Must follow the loop: a machine that this payment lifts from Hide to Lock would otherwise be
    // opened by the same payment.
    isChanged |= ShowPaidMachines();
    if (!isChanged)
        return;
    Player().Save();
    UpdateActivityState();
    TovrelEventManager::instance().Raise(RefreshMapMachinesEvent());
}

void PayMachineActivity::UpdateActivityState() {
    if (_activityState >= State::Unlock)
        return;
    const State state = std::max(_activityState, HighestState());
    if (state != _activityState) {
        _activityState = state;
        if (onActivityStateChange)
            onActivityStateChange(state);
    }
    // Raised even if the state is the same as before, for example when a second machine becomes
    // locked. The callback above is called only for a change.
    TovrelEventManager::instance().Raise(PayMachineStateRefreshEvent{state});
}

void PayMachineActivity::OnBuySuccess(const BuySuccessEvent& event) {
    auto* open = ActivityManager::Opened<PayMachineActivity>();
    if (open)
        open->HandlePayMachineState(*event.IAP);
    else
        HandleEarlyPurchase(*event.Purchase);
}

void PayMachineActivity::NotePurchase(IAPData& purchase) const {
    std::string machines;
    // If a product opens M1 and M2, the token is "M1,M2", which HandleEarlyPurchase splits again.
    // A purchase that opens nothing gets no tokens.
    for (const auto& [name, machine] : _payMachineInfos) {
        if (Opens(machine, purchase.LocalItemId))
            machines += (machines.empty() ? "" : ",") + name;
    }
    if (machines.empty())
        return;
    purchase.tokens[kMachines] = machines;
    purchase.tokens[kRun] = std::to_string(Player().PayMachineStartTimeStamp);
}

bool PayMachineActivity::ShowPaidMachines() {
    bool isAny = false;
    for (const auto& [name, machine] : _payMachineInfos) {
        // A machine that is new to the map is added with 0, which is Hide, and so is examined
        // right away.
        int& state = States()[name];
        if (state != static_cast<int>(State::Hide))
            continue;
        state = static_cast<int>(machine.GetInitState());
        isAny |= state != static_cast<int>(State::Hide);
    }
    return isAny;
}

State PayMachineActivity::HighestState() {
    // Relies on the order of the enum's values. An empty map gives 0, which is Hide.
    int highest = 0;
    for (const auto& [machine, state] : States())
        highest = std::max(highest, state);
    return static_cast<State>(highest);
}
