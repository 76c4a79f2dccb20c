#include "store/rules/StoreManager.h"

#include "config/IAPCatalogConfig.h"
#include "config/LocalizationConfig.h"
#include "engine/core/World.h"
#include "events/AccountEvents.h"
#include "events/SceneEvents.h"
#include "framework/NetworkTimeHelper.h"
#include "framework/TickPool.h"
#include "framework/TovrelEventManager.h"
#include "net/NetWorkHelper.h"
#include "store/rules/PurchaseGrants.h"
#include "userdata/CreditsManager.h"
#include "userdata/IAPData.h"
#include "userdata/UserBasicData.h"
#include "userdata/UserDeviceLocalData.h"
#include "userdata/UserMachineData.h"
#include "userdata/UserSocial.h"
#include "utility/Decimal.h"
#include "utility/DeviceUtility.h"
#include "utility/RandomUtility.h"

using engine::Step;

namespace {

constexpr int kTries = 4;                             // to reach the store, each time that somebody needs it
constexpr double kFirstPause = 2, kLongestPause = 60; // seconds between two questions about open purchases
constexpr std::int64_t kLag = 60; // seconds after which the store has surely renewed the card

constexpr const char* kAccount = "UDID"; // token of a granted purchase

UserDeviceLocalData& Device() {
    return UserDeviceLocalData::Instance();
}

bool HasAccount(const std::string& transactionId) {
    return UserBasicData::Instance().GrantedTransactions->contains(transactionId);
}

void NoteGranted(IAPData purchase) {
    purchase.State = IAPData::IAPState::Granted;
    purchase.UpdateTime = NetworkTimeHelper::Instance().GetNowTime();
    purchase.tokens[kAccount] = UserBasicData::Instance().UDID;
    Device().SetIAPData(std::move(purchase));
}

// To this account or to another one. This one has lost it again if the server's older copy has taken its
// place.
bool IsGranted(const IAPData& purchase) {
    if (HasAccount(purchase.TransactionId))
        return true;
    const auto account = purchase.tokens.find(kAccount);
    return purchase.State == IAPData::IAPState::Granted &&
        (account == purchase.tokens.end() || account->second != UserBasicData::Instance().UDID.Get());
}

// With the machines' record, which belongs to it.
bool IsAccountWritten() {
    return UserBasicData::Instance().IsWritten() && UserMachineData::Instance().IsWritten();
}

bool TrySaveAccount() {
    if (!IsAccountWritten())
        UserBasicData::Instance().Save();
    return IsAccountWritten();
}

// It may still bring what it is for.
bool IsOpen(const IAPData& purchase) {
    using enum IAPData::IAPState;
    return purchase.State == BeginPurchase || purchase.State == DelayPurchase ||
        purchase.State == FinishPurchase;
}

// The store takes no key twice. Several purchases may begin in the same millisecond, also long after each
// other if somebody sets the clock back: the digits below it are drawn.
std::string NewKey() {
    constexpr float kMillisecond = 10'000; // ticks
    const DateTime now = NetworkTimeHelper::Instance().GetNowTime();
    std::string key;
    do {
        const TimeSpan drawn(static_cast<int>(kMillisecond * RandomUtility::UnseededFloat()));
        key = DeviceUtility::GetDeviceId() + '_' + std::to_string((now + drawn).time_since_epoch().count());
    } while (Device().VerityIAPDic->contains(key));
    return key;
}

DateTime LocalDate(std::int64_t utcMilliseconds) {
    return NetworkTimeHelper::ConvertIntDateTime(
        utcMilliseconds + engine::Clock::ZoneOffset(utcMilliseconds));
}

} // namespace

void StoreManager::Init() {
    PaymentProvider& provider = PaymentProvider::Instance();
    provider.onPaid.Add(this, &StoreManager::ProcessPurchase);
    provider.onDeferred.Add(this, &StoreManager::OnPurchaseDeferred);
    provider.onFailed.Add(this, &StoreManager::OnPurchaseFailed);
    provider.onOver.Add(this, &StoreManager::OnPurchaseOver);
    TovrelEventManager::instance().AddListener(this, &StoreManager::OnLoadSceneFinished);
    TovrelEventManager::instance().AddListener(this, &StoreManager::OnUserDataLoad);
    engine::World::Current().input.onPause.Add(this, &StoreManager::OnPause);

    UpdateSuperVip();
    NoteOldPurchases();
    InitStore();
}

// --- the store and its products

void StoreManager::InitStore() {
    if (!IsInitialized() && !std::exchange(_isAsking, true))
        Ask(kTries);
}

void StoreManager::Ask(int triesLeft) {
    PaymentProvider::Instance().GetProducts([this, triesLeft](const PaymentProvider::Products* products) {
        if (products) {
            OnInitialized(*products);
        } else if (triesLeft > 1) {
            Ask(triesLeft - 1);
        } else {
            _isAsking = false;
            if (IsInitialized()) // the card may have been renewed, and paid for
                AskAgainAfter(NetworkTimeHelper::Instance().GetNowTimeStampLong() + kLag);
        }
    });
}

void StoreManager::OnInitialized(PaymentProvider::Products products) {
    _isAsking = false;
    _products = std::move(products);
    UpdateSuperVip();
    for (const auto& purchase : OnStoreInitializedEvent.Take())
        purchase();
    AskForDeliveries();
}

// The card may have run out, or been renewed, cancelled, or bought on the same device before the game was
// installed anew.
void StoreManager::UpdateSuperVip() {
    UserBasicData& player = UserBasicData::Instance();
    const StoreProduct* card = GetProductById(SuperVipCardProductID);
    const bool isKnown = card && card->subscribedUntil != 0;
    const DateTime until = isKnown ? LocalDate(card->subscribedUntil) : player.SuperVIPExpireDate();
    if (until <= NetworkTimeHelper::Instance().GetNowTime()) {
        player.IsSuperVIP = false;
    } else if (isKnown) {
        player.IsSuperVIP = true;
        player.WasSuperVIP = true;
        player.SetSuperVIPExpireDate(until);
        AskAgainAfter(card->subscribedUntil / 1000 + kLag);
    }
    SuperVIPChangeEvent.Raise();
}

void StoreManager::AskAgainAfter(std::int64_t time) {
    TickPool& ticks = TickPool::Instance();
    ticks.UnRegisterTicker(_superVipTicker);
    _superVipTicker = ticks.RegisterTicker(static_cast<std::uint64_t>(time), [this] {
        _superVipTicker = TickPool::kNoTicker;
        Ask(kTries);
    });
}

const StoreProduct* StoreManager::GetProductById(std::string_view id) const {
    if (!_products)
        return nullptr;
    const auto product = std::ranges::find(*_products, id, &StoreProduct::id);
    return product == _products->end() ? nullptr : &*product;
}

std::string StoreManager::GetPriceString(const IAPCatalogData* row) {
    return row ? '$' + Decimal::FromSingle(row->Price).ToString() : "$99.99";
}

std::string StoreManager::GetAdTip() {
    const bool hasPaid = UserBasicData::Instance().TotalPayAmount > 0;
    return hasPaid ? "" : LocalizationConfig::Instance().GetValue("payAD_content");
}

std::string StringUtility::GetPriceTextByProductIap(const IAPCatalogData* iap) {
    if (!iap)
        return "";
    const StoreProduct* product = StoreManager::Instance().GetProductById(iap->ID);
    return product ? product->localizedPriceString : StoreManager::GetPriceString(iap);
}

// --- buying

void StoreManager::InitiatePurchase(const std::string& id) {
    CreditsManager::Instance().RestoreCredits();
    if (!NetWorkHelper::NetworkCanReach()) {
        NoNetworkEvent.Raise();
        return;
    }
    StartPrePurchaseEvent.Raise(id, !IsInitialized());
    if (IsInitialized()) {
        StartPurchase(id);
        return;
    }
    OnStoreInitializedEvent.Add(this, [this, id] { StartPurchase(id); });
    InitStore();
}

void StoreManager::StartPurchase(const std::string& id) {
    IAPData purchase;
    purchase.LocalItemId = id;
    const IAPCatalogData* row = IAPCatalogConfig::Instance().FindIAPItemByID(id);
    const StoreProduct* product = GetProductById(id);
    if (!product || !row || !FindPurchaseGrant(*row)) { // nobody pays for what can't be granted
        OnPurchaseFailedEvent.Raise(purchase, PurchaseFailureReason::Unknown);
        return;
    }
    purchase.PurchaseKey = NewKey();
    NotePurchaseEvent.Raise(purchase);
    if (IsInOpenPurchase(purchase)) {
        OnPurchaseDelayedEvent.Raise();
        return;
    }
    Device().SetIAPData(purchase);
    if (!Device().IsWritten()) { // nobody pays for what the next start wouldn't know of
        Device().RemoveIAPData(purchase.PurchaseKey);
        OnPurchaseFailedEvent.Raise(purchase, PurchaseFailureReason::Unknown);
        return;
    }
    StartPurchaseEvent.Raise(purchase);
    PaymentProvider::Instance().Purchase({purchase.PurchaseKey, *product});
}

void StoreManager::RestorePurchases() {
    StartRestoreEvent.Raise();
    PaymentProvider::Instance().GetProducts([this](const PaymentProvider::Products* products) {
        const bool wasSuperVip = UserBasicData::Instance().IsSuperVIP;
        if (products)
            OnInitialized(*products);
        OnRestoreEndEvent.Raise(!wasSuperVip && UserBasicData::Instance().IsSuperVIP);
    });
}

bool StoreManager::IsForSale(const std::string& id) {
    IAPData purchase;
    purchase.LocalItemId = id;
    return !IsInOpenPurchase(purchase);
}

bool StoreManager::IsInOpenPurchase(const IAPData& purchase) {
    return std::ranges::any_of(*Device().VerityIAPDic, [&](const auto& other) {
        return IsOpen(other.second) && ExcludeEachOther(purchase, other.second);
    });
}

// --- what has become of purchases

// Whatever is granted earlier could be lost: while the game starts, and during any login, the server's copy
// may still take the place of the account.
void StoreManager::OnLoadSceneFinished(const LoadSceneFinishedEvent&) {
    if (std::exchange(_canGrant, true))
        return;
    UpdateSuperVip(); // of the account that has logged in
    AskForDeliveries();
}

void StoreManager::OnPause(bool isAway) {
    if (isAway)
        return;
    InitStore();
    AskForDeliveries();
}

void StoreManager::AskForDeliveries() {
    if (!_canGrant || !IsInitialized())
        return;
    _deliveries.Stop();
    _deliveries = _steps.Start(KeepAsking());
}

Step StoreManager::KeepAsking() {
    double pause = kFirstPause;
    do {
        co_await engine::Until([] { return !UserLoginStateHelper::IsLoginWorkflowStatePending(); });
        std::set<std::string> keys;
        for (const auto& [key, purchase] : *Device().VerityIAPDic)
            keys.insert(key);
        PaymentProvider::Instance().Deliver(keys);
        co_await engine::Seconds(pause);
        pause = std::min(2 * pause, kLongestPause);
    } while (!Device().VerityIAPDic->empty());
}

void StoreManager::MarkGranted(const IAPData& purchase) {
    UserBasicData::Instance().GrantedTransactions->insert(purchase.TransactionId);
    UserBasicData::Instance().CountGift(); // some bring no credits
}

void StoreManager::ProcessPurchase(const Payment& payment) {
    if (!_canGrant)
        return;
    const auto known = Device().VerityIAPDic->find(payment.Key);
    IAPData purchase = known == Device().VerityIAPDic->end() ? IAPData() : known->second;
    purchase.PurchaseKey = payment.Key;
    purchase.StoreSpecificId = payment.ProductId;
    purchase.TransactionId = payment.TransactionId;
    const bool isNew = !IsGranted(purchase);
    const auto product = std::ranges::find(*_products, payment.ProductId, &StoreProduct::storeSpecificId);
    if (isNew && product != _products->end()) {
        purchase.LocalItemId = product->id; // the device's record of it may have been lost
        product->subscribedUntil = payment.SubscribedUntil;
        UpdateSuperVip();
    }
    const bool isGranted = !isNew || TryGrant(purchase);
    const bool isOurs = HasAccount(purchase.TransactionId); // and not another account's
    if (!isGranted || (isOurs && !TrySaveAccount())) {      // it comes again
        OnPurchaseLaterEvent.Raise(purchase);
        if (!_deliveries.IsRunning())
            AskForDeliveries();
        return;
    }
    const bool isAwaited = purchase.State == IAPData::IAPState::FinishPurchase;
    if (isOurs)
        NoteGranted(purchase);
    PaymentProvider::Instance().Close(payment.Key);
    if (isAwaited)
        OnPurchaseGrantedEvent.Raise(purchase);
}

bool StoreManager::TryGrant(IAPData& purchase) {
    purchase.State = IAPData::IAPState::FinishPurchase;
    purchase.UpdateTime = NetworkTimeHelper::Instance().GetNowTime();
    Device().SetIAPData(purchase);
    OnPurchaseCompletedEvent.Raise(purchase);
    return HasAccount(purchase.TransactionId);
}

// The game may have been killed right after it had granted them. They are noted before a login can put
// another account in the place of the one that has them. Nobody waits any more to hear that another one has
// failed; if it was paid for, it still comes.
void StoreManager::NoteOldPurchases() {
    for (const auto& [key, purchase] : *Device().VerityIAPDic) {
        if (HasAccount(purchase.TransactionId))
            NoteGranted(purchase);
        else if (purchase.State == IAPData::IAPState::BeginPurchase)
            Device().SetIAPState(key, IAPData::IAPState::Failed);
    }
}

void StoreManager::OnPurchaseFailed(
    const std::string& key, PurchaseFailureReason reason, const std::string& transactionId) {
    if (Device().GetIAPState(key) != IAPData::IAPState::BeginPurchase)
        return;
    Device().SetIAPState(key, IAPData::IAPState::Failed);
    IAPData purchase = Device().VerityIAPDic->at(key);
    purchase.TransactionId = transactionId; // for the reports: it is no payment
    if (reason == PurchaseFailureReason::UserCancelled)
        OnPurchaseCancleEvent.Raise(purchase);
    else
        OnPurchaseFailedEvent.Raise(purchase, reason);
    SaleChangeEvent.Raise();
    AskForDeliveries();
}

void StoreManager::OnPurchaseDeferred(const std::string& key) {
    const IAPData::IAPState state = Device().GetIAPState(key);
    const bool isAwaited = state == IAPData::IAPState::BeginPurchase;
    if (!isAwaited && state != IAPData::IAPState::Failed) // as it seemed when the game was killed
        return;
    Device().SetIAPState(key, IAPData::IAPState::DelayPurchase);
    SaleChangeEvent.Raise();
    if (isAwaited) {
        OnPurchaseDelayedEvent.Raise();
        AskForDeliveries();
    }
}

void StoreManager::OnPurchaseOver(const std::string& key) {
    Device().RemoveIAPData(key);
    SaleChangeEvent.Raise();
}
