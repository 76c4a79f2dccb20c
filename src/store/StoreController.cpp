#include "store/StoreController.h"

#include "config/GroupConfig.h"
#include "config/IAPCatalogConfig.h"
#include "config/LocalizationConfig.h"
#include "core/features/RTPCtrlManager.h"
#include "engine/core/Node.h"
#include "events/AccountEvents.h"
#include "events/CreditsEvents.h"
#include "events/LobbyEvents.h"
#include "events/StoreEvents.h"
#include "framework/TovrelEventManager.h"
#include "sdk/SDKEventManager.h"
#include "sdk/analytics/AnalysisManager.h"
#include "store/BigStoreController.h"
#include "store/StoreTips.h"
#include "store/StoreTipsExtraGrid.h"
#include "store/packages/TwoStoreController.h"
#include "store/rules/DiscountManager.h"
#include "store/rules/SaveBuyItem.h"
#include "store/rules/StoreManager.h"
#include "ui/scenes/ScenesController.h"
#include "ui/windows/CommonTipsController.h"
#include "ui/windows/NoCollectionErrorObject.h"
#include "ui/windows/PopWindowManager.h"
#include "ui/windows/UIManager.h"
#include "userdata/IAPData.h"
#include "userdata/SaveOnce.h"
#include "userdata/UserBasicData.h"
#include "userdata/UserDataHelper.h"
#include "userdata/UserSocial.h"
#include "utility/StringUtility.h"

#include <cmath>

namespace {

constexpr double kPatience = 5;         // seconds until the player hears that the store isn't ready
constexpr float kCount = 2;             // seconds that the credits take to count up
constexpr std::int64_t kShortVisit = 5; // seconds

constexpr const char *kBigStore = "Store/BigStore", *kOOCStore = "Store/OOCStore";

// Prices up to 10 dollars are the first band, and so on up to 100; those from 80 on are one band.
std::string GetPriceLevelKey(float price) {
    if (price <= 0)
        return "";
    const int band = static_cast<int>(std::ceil(price / 10));
    return "T0E" + std::to_string(price > 100 ? 10 : std::min(band, 9));
}

void Report(const IAPCatalogData& row, const StoreAnalysisData& visit, std::uint64_t credits) {
    AnalysisManager& analysis = AnalysisManager::Instance();
    analysis.FirstTimePurchasePrice(/*isSandBox=*/false, GetPriceLevelKey(row.Price), row);
    analysis.SuccessReceiveIAP(
        row.ID,
        static_cast<std::int64_t>(credits),
        IAPCatalogConfig::GetVIPPoint(row),
        DiscountManager::GetDiscountIdOf(visit.Purchase));
    analysis.TrackEventPayMent(visit);
    SDKEventManager::ReportCompletedPurchase(/*isSandBox=*/false, visit.Purchase);
}

} // namespace

void StoreController::Init() {
    StoreManager& store = StoreManager::Instance();
    store.NoNetworkEvent.Add(this, [] { NoCollectionErrorObject::Instance()->Show(); });
    store.StartPrePurchaseEvent.Add(this, &StoreController::OnStartPrePurchase);
    store.NotePurchaseEvent.Add(this, NoteCredits);
    store.NotePurchaseEvent.Add(this, StoreAnalysisData::NoteOrder);
    store.StartPurchaseEvent.Add(this, &StoreController::OnStartPurchase);
    store.OnPurchaseCompletedEvent.Add(this, &StoreController::OnPurchaseSuccess);
    store.OnPurchaseLaterEvent.Add(this, &StoreController::OnPurchaseLater);
    store.OnPurchaseGrantedEvent.Add(this, &StoreController::OnPurchaseGranted);
    store.OnPurchaseFailedEvent.Add(this, &StoreController::OnPurchaseFailed);
    store.OnPurchaseCancleEvent.Add(this, &StoreController::OnPurchaseCancle);
    store.OnPurchaseDelayedEvent.Add(this, &StoreController::OnPurchaseDelayed);
    store.StartRestoreEvent.Add(this, [this] { TryShowBuyTips(StoreTipType::Waiting); });
    store.OnRestoreEndEvent.Add(this, &StoreController::OnRestoreEnd);
    DiscountManager::Instance().UseDiscountSuccess.Add(
        this, [this](const Discount&) { _hasUsedDiscount = true; });
    store.Init();
}

// --- the store

void StoreController::TryShowBigStore(BigStorePanelType panel, int discountId, OpenPos position) {
    TovrelEventManager::instance().Raise(DealDataChangeEvent());
    auto* store = UIManager::Instance().LoadPopupAtPath(kBigStore)->Get<BigStoreController>();
    store->SwitchPanel(panel, discountId);
    store->OpenNow();
    store->BeginVisit(position);
}

void StoreController::TrySwitchBigStore(BigStorePanelType panel, int discountId) {
    auto* store = UIManager::Instance().LoadPopupAtPath(kBigStore)->Get<BigStoreController>();
    if (store->IsLive())
        store->SwitchPanel(panel, discountId);
}

void StoreController::TryCloseBigStore(Callback<> closeAction) {
    auto* store = UIManager::Instance().LoadPopupAtPath(kBigStore)->Get<BigStoreController>();
    if (store->IsLive())
        store->HideBigStoreAndDoSome(std::move(closeAction));
}

void StoreController::TryShowOOCStore() {
    if (GroupConfig::Instance().IsProductExist(StoreType::SmallBuy))
        UIManager::Instance().ShowPopup<TwoStoreController>(kOOCStore);
}

void StoreController::BeginVisit(StoreType entrance, OpenPos position, bool isReported) {
    StoreManager::Instance().InitStore();
    _currStoreAnalysisData = {};
    _currStoreAnalysisData.StoreEntrance = engine::NameOf(entrance);
    _currStoreAnalysisData.OpenPosition = engine::NameOf(position);
    if (isReported)
        AnalysisManager::Instance().OpenShop(_currStoreAnalysisData);
}

void StoreController::EndVisitWithoutHandle(std::int64_t seconds) {
    if (seconds < kShortVisit)
        AnalysisManager::Instance().CloseShopWithoutHandle(_currStoreAnalysisData, seconds);
    else
        AnalysisManager::Instance().TrackEvent_PPX(seconds);
}

OpenPos StoreController::Here() {
    return ScenesController::Instance().IsInGameScene() ? OpenPos::GameUp : OpenPos::Lobby;
}

// --- tips

void StoreController::TryShowBuyTips(StoreTipType type, std::uint64_t credits, std::uint64_t vipPoints) {
    if (!_storeTips)
        _storeTips = PopWindowManager::Instance()->TryPopTipWindow("Store/StoreTips")->Get<StoreTips>();
    _storeTips->ShowTips(type, credits, vipPoints);
}

void StoreController::CloseBuyTips() {
    if (_storeTips)
        _storeTips->HideAllTips();
}

bool StoreController::IsThanking() const {
    return _storeTips && _storeTips->Shown() == StoreTipType::Success;
}

void StoreController::EndWaiting() {
    if (!IsThanking())
        CloseBuyTips();
}

bool StoreController::IsAtLeastOneTipShow() const {
    return _storeTips && _storeTips->Shown() != StoreTipType::None;
}

// --- the way of a purchase

void StoreController::OnStartPrePurchase(const std::string&, bool isNotReady) {
    TryShowBuyTips(StoreTipType::Waiting);
    _pendingTimer.Stop();
    if (isNotReady)
        _pendingTimer = _timers.Start(WaitForStore());
}

engine::Step StoreController::WaitForStore() {
    co_await engine::Seconds(kPatience);
    CloseBuyTips();
    _noStore = NoCollectionErrorObject::Instance();
    _noStore->ShowContent("Failed to get product data. Please check the network and try again.");
    _noStore->ChangeComfirmText("Retry");
    _noStore->SetComfirmBtn([this] {
        StoreManager::Instance().InitStore();
        OnStartPrePurchase("", /*isNotReady=*/true);
    });
}

void StoreController::StopWaitingForStore() {
    _pendingTimer.Stop();
    if (_noStore && _noStore->IsLive())
        _noStore->OnExit();
}

void StoreController::OnStartPurchase(const IAPData& purchase) {
    StopWaitingForStore();
    TryShowBuyTips(StoreTipType::Waiting);
    NoteForReports(purchase);
    AnalysisManager::Instance().StartPurchase(
        _currStoreAnalysisData, DiscountManager::GetDiscountIdOf(purchase));
}

void StoreController::OnPurchaseFailed(const IAPData& purchase, PurchaseFailureReason reason) {
    StopWaitingForStore();
    TryShowBuyTips(StoreTipType::Failed);
    ReportFailure(purchase, reason);
}

void StoreController::OnPurchaseCancle(const IAPData& purchase) {
    TryShowBuyTips(StoreTipType::Cancle);
    ReportFailure(purchase, PurchaseFailureReason::UserCancelled);
}

void StoreController::ReportFailure(const IAPData& purchase, PurchaseFailureReason reason) {
    NoteForReports(purchase, engine::NameOf(reason));
    AnalysisManager::Instance().ChannelFailPurchase(
        _currStoreAnalysisData, DiscountManager::GetDiscountIdOf(purchase));
}

// Several can be under way, also some of earlier visits.
void StoreController::NoteForReports(const IAPData& purchase, std::string_view failure) {
    _currStoreAnalysisData.Purchase = purchase;
    _currStoreAnalysisData.BuyStatusInformation = failure;
}

void StoreController::OnPurchaseDelayed() {
    EndWaiting();
    CommonTipsController::Instance().ShowTips(LocalizationConfig::Instance().GetValue("purchaseWaits_tip"));
}

void StoreController::OnPurchaseSuccess(const IAPData& purchase) {
    const IAPCatalogData* row = IAPCatalogConfig::Instance().FindIAPItemByID(purchase.LocalItemId);
    const PurchaseGrant* grant = row ? FindPurchaseGrant(*row) : nullptr;
    NoteForReports(purchase);
    if (row && !_toldToWait.contains(purchase.PurchaseKey)) {
        AnalysisManager::Instance().ChannelSuccessPurchase(
            _currStoreAnalysisData, DiscountManager::GetDiscountIdOf(purchase));
    }
    const SaveOnce once;
    if (!IsThanking()) {
        _thankedFor = 0;
        StoreTipsExtraGridContainer::Instance().ClearGrids(); // what is sold may add lines of its own
    }
    // During a login or logout the server's copy may still take the place of the account.
    const bool canGrant = grant && !UserLoginStateHelper::IsLoginWorkflowStatePending() &&
        !UserDataHelper::Instance().IsChangingAccount();
    const std::optional<GrantedPurchase> granted = canGrant ? grant->TryGrant(*row, purchase) : std::nullopt;
    if (!granted)
        return;
    _granted[purchase.PurchaseKey] = {*granted, _currStoreAnalysisData};
    RTPCtrlManager::Instance().PaySuccess(*row);
    TovrelEventManager& events = TovrelEventManager::instance();
    const int discountId = DiscountManager::GetDiscountIdOf(purchase);
    events.Raise(PaySuccessEvent{row, discountId, &purchase});
    AnalysisManager::Instance().ReportPayment(row->Price);
    UserBasicData::Instance().RecordPayAmount(row->Price, /*save=*/true);
    SaveBuyItem::SaveBuyItemToData(*row);
    events.Raise(BuySuccessEvent{row, &purchase});
    StoreManager::MarkGranted(purchase);
    events.Raise(AfterPaySuccessEvent{row, discountId, &purchase});
}

void StoreController::OnPurchaseLater(const IAPData& purchase) {
    if (!_toldToWait.insert(purchase.PurchaseKey).second)
        return; // it comes again and again
    EndWaiting();
    CommonTipsController::Instance().ShowTips(LocalizationConfig::Instance().GetValue("purchaseLater_tip"));
}

void StoreController::OnPurchaseGranted(const IAPData& purchase) {
    const auto found = _granted.extract(purchase.PurchaseKey);
    if (found.empty())
        return; // in an earlier run, and the server's copy of the account has brought it
    const auto& [granted, visit] = found.mapped();
    const IAPCatalogData& row = *IAPCatalogConfig::Instance().FindIAPItemByID(purchase.LocalItemId);
    TovrelEventManager& events = TovrelEventManager::instance();
    if (!granted.IsShownByItself) {
        _thankedFor += granted.Credits;
        TryShowBuyTips(
            StoreTipType::Success,
            _thankedFor,
            static_cast<std::uint64_t>(IAPCatalogConfig::GetVIPPoint(row)));
        events.Raise(CoinTextTickEvent{kCount, -1});
        if (granted.Tip)
            CommonTipsController::Instance().ShowTips(LocalizationConfig::Instance().GetValue(granted.Tip));
    } else {
        EndWaiting();
    }
    if (std::exchange(_hasUsedDiscount, false))
        TryShowBuyTips(StoreTipType::Discount);
    Report(row, visit, granted.Credits);
    if (UserBasicData::Instance().BuyNumber == 1)
        events.Raise(RefreshMapMachinesEvent()); // the list differs for players who have paid
    events.Raise(SaveUserDataToServerEvent());
}
