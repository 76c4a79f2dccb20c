#include "store/rules/ReviveActivityManager.h"

#include "config/IAPCatalogConfig.h"
#include "config/NumericalInflationController.h"
#include "config/ReviveActivityConfig.h"
#include "core/spin/PlayedMachine.h"
#include "engine/core/World.h"
#include "events/AccountEvents.h"
#include "events/CreditsEvents.h"
#include "events/SceneEvents.h"
#include "framework/NetworkTimeHelper.h"
#include "framework/TovrelEventManager.h"
#include "store/rules/SaveBuyItem.h"
#include "store/rules/StoreManager.h"
#include "userdata/CreditsManager.h"
#include "userdata/IAPData.h"
#include "userdata/UserBasicData.h"

namespace {

constexpr std::uint64_t kActiveTime = 1800;    // seconds that a reference counts
constexpr const char* kLoss = "ReviveCredits"; // token of a purchase

UserBasicData& Player() {
    return UserBasicData::Instance();
}

std::uint64_t Now() {
    return NetworkTimeHelper::Instance().GetNowTimeStamp();
}

std::uint64_t CreditsNow() {
    return CreditsManager::Instance().Credits();
}

// The most that a product gives back.
std::uint64_t GetCap(const IAPCatalogData& row) {
    const float factor = ReviveFactorConfig::Instance().GetFactor(Player().revivePayAmount);
    return NumericalInflationController::Instance()
        .InflateCredits(InflatioType::IAP, Decimal::FromSingle(row.NewCREDITS) * Decimal::FromSingle(factor))
        .Truncate();
}

void NoteLoss(IAPData& purchase) {
    const IAPCatalogData* row = IAPCatalogConfig::Instance().FindIAPItemByID(purchase.LocalItemId);
    const std::uint64_t lost = Player().reviveCanBuyCreditCount;
    if (row && lost > 0 && IAPCatalogConfig::GetFeature(row->Title) == ProductFeature::Revive)
        purchase.tokens[kLoss] = std::to_string(std::min(lost, GetCap(*row)));
}

} // namespace

void ReviveActivityManager::Init() {
    TovrelEventManager& events = TovrelEventManager::instance();
    events.AddListener(this, &ReviveActivityManager::OnPlayerBalanceChange);
    events.AddListener(this, &ReviveActivityManager::OnUserDataLoad);
    events.AddListener(this, &ReviveActivityManager::OnLoadSceneFinished);
    StoreManager::Instance().NotePurchaseEvent.Add(this, NoteLoss);
    engine::World::Current().application.onQuit.Add(this, &ReviveActivityManager::OnQuit);
    InitConstance();
    _steps.Start(RefreshWhenOld());
}

// The time that the game was closed doesn't count.
void ReviveActivityManager::InitConstance() {
    const std::uint64_t saved = Player().reviveLastTimeStamp, quit = Player().applicationQuitTimeStamp;
    const std::uint64_t balance = Player().reviveLastBalanceCount;
    if (saved == 0 || quit < saved || quit - saved > kActiveTime || balance == 0 || balance < CreditsNow()) {
        RefreshConstance();
        return;
    }
    _lastTime = Now() - (quit - saved);
    _lastBalance = balance;
    Player().reviveLastTimeStamp = _lastTime;
}

void ReviveActivityManager::RefreshConstance() {
    _lastTime = Now();
    _lastBalance = CreditsNow();
    Player().reviveLastTimeStamp = _lastTime;
    Player().reviveLastBalanceCount = _lastBalance;
}

engine::Step ReviveActivityManager::RefreshWhenOld() {
    while (true) {
        co_await engine::Until([this] { return !CheckTime(); });
        RefreshConstance();
    }
}

// A reference can also be of the future: until the server has told the time the device's clock counts.
bool ReviveActivityManager::CheckTime() const {
    return Now() >= _lastTime && Now() - _lastTime <= kActiveTime;
}

// In single precision, as it has always been.
std::uint64_t ReviveActivityManager::TargetLine() const {
    const std::uint64_t share = PlayedMachine::Instance().Mode == SpinMode::Auto ? 3 : 4;
    return static_cast<std::uint64_t>(static_cast<float>(_lastBalance / share));
}

void ReviveActivityManager::OnPlayerBalanceChange(const CreditsChangeEvent&) {
    if (CreditsNow() < TargetLine())
        TryPopChargeWindow();
    else if (CreditsNow() > _lastBalance)
        RefreshConstance();
}

void ReviveActivityManager::TryPopChargeWindow() {
    const std::uint64_t credits = CreditsNow(), lost = _lastBalance - credits;
    const std::string id = ReviveActivityConfig::Instance().GetTargetIAPByCredits(lost);
    const IAPCatalogData* row = IAPCatalogConfig::Instance().FindIAPItemByID(id);
    const std::uint64_t seconds = Now() - _lastTime;
    const bool isOffered = !_popLimited && CheckTime() && row && StoreManager::IsForSale(id);
    RefreshConstance();
    if (!isOffered)
        return;
    _popLimited = true;
    Player().reviveCanBuyCreditCount = lost; // saved with the round
    OnTargetAchieveCall.Raise({id, credits, credits + std::min(lost, GetCap(*row)), seconds});
}

void ReviveActivityManager::OnLoadSceneFinished(const LoadSceneFinishedEvent& event) {
    if (event.SceneName == "Game")
        _popLimited = false;
}

GrantedPurchase ReviveActivityManager::Grant(const IAPCatalogData& row, const IAPData& purchase) {
    const std::uint64_t credits = ResultOf(purchase).value_or(CreditsSoldFor(row.Price));
    SaveBuyItem::AddCreditsAndLucky(row, credits);
    Player().reviveCanBuyCreditCount = 0;
    Player().revivePayAmount = Player().revivePayAmount + row.Price;
    RefreshConstance();
    return {credits};
}

std::optional<std::uint64_t> ReviveActivityManager::ResultOf(const IAPData& purchase) {
    return FindNumber(purchase, kLoss);
}

// A round that is still open goes on with the next start as it has begun.
void ReviveActivityManager::OnQuit() {
    Player().applicationQuitTimeStamp = Now();
    if (!Player().IsInRound)
        Player().Save();
}
