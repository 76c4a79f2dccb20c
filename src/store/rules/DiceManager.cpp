/*
 * Runs the dice offer from a big win to the paid roll. TryPopDiceWindow stores the offer and Roll
 * starts the purchase; the store then calls NoteRoll, which draws the result into the purchase's
 * tokens, and later OnPurchaseGranted, which starts the show. Grant works from the purchase and
 * its row, so it doesn't need the offer to be still there. _purchaseKey links the open window to
 * its latest roll and is cleared when the offer changes or ends.
 */
#include "store/rules/DiceManager.h"

#include "config/DiceConfig.h"
#include "config/IAPCatalogConfig.h"
#include "core/spin/CoreDefine.h"
#include "events/DiceEvents.h"
#include "framework/LogUtility.h"
#include "framework/NetworkTimeHelper.h"
#include "framework/TovrelEventManager.h"
#include "sdk/analytics/AnalysisManager.h"
#include "store/rules/DiceHelper.h"
#include "store/rules/SaveBuyItem.h"
#include "store/rules/StoreManager.h"
#include "userdata/CreditsManager.h"
#include "userdata/IAPData.h"
#include "userdata/UserDeviceLocalData.h"

namespace {

constexpr int kRefusalsBeforePause = 3;
constexpr float kPriceWithoutExtra = 3; // dollars

constexpr const char *kTotal = "DiceRatio", *kWin = "DiceInitCredits"; // tokens of a purchase

// The part of his credits that a win must be for the player to care.
constexpr std::pair<WinType, float> kLeastShares[] = {
    {WinType::Big, 0.15f}, {WinType::Huge, 0.15f}, {WinType::Epic, 0.05f}, {WinType::Incredible, 0.05f}};

// Win types missing from the table are never great. A Big win of 200,000 with 1,000,000 credits is
// a share of 0.2 and passes 0.15. For a player with no credits the float division of a win gives
// infinity, which passes too.
bool IsGreat(std::uint64_t win, WinType type) {
    const auto* least = std::ranges::find(kLeastShares, type, &std::pair<WinType, float>::first);
    const float share = static_cast<float>(win) / static_cast<float>(CreditsManager::Instance().Credits());
    return least != std::end(kLeastShares) && share >= least->second;
}

} // namespace

void DiceManager::Init() {
    StoreManager::Instance().NotePurchaseEvent.Add(this, &DiceManager::NoteRoll);
    StoreManager::Instance().OnPurchaseGrantedEvent.Add(this, &DiceManager::OnPurchaseGranted);
}

bool DiceManager::TryPopDiceWindow(std::uint64_t winCredits, float ratio, WinType winType) {
    const DiceData* dice = DiceConfig::Instance().GetDiceDataByOptions(winCredits, ratio);
    const bool isGreat = IsGreat(winCredits, winType);
    // All three tests run before the return, so that the log can name each reason for a refusal.
    const bool isLeftAlone = DiceHelper::UserInNoDisturbState();
    LogUtility::Log(
        "[Dice] win ",
        winCredits,
        ", ",
        ratio,
        " times the bet: ",
        dice ? "there are dice for it" : "no dice for it",
        isGreat ? "" : ", not great enough",
        isLeftAlone ? ", the player is left alone" : "");
    if (!dice || !isGreat || isLeftAlone)
        return false;
    _offer = {*dice, winCredits, ratio};
    _purchaseKey.clear();
    TovrelEventManager::instance().Raise(DiceShowEvent());
    return true;
}

// Looks the win's own dice up again, because _offer may already hold the bigger choice. With 2
// dice for the win and 3 as the alternative, it gives 3 while 2 are chosen and 2 while 3 are.
const DiceData* DiceManager::OtherDice() const {
    const DiceConfig& dice = DiceConfig::Instance();
    const DiceData* own = dice.GetDiceDataByOptions(_offer.WinCredits, _offer.Ratio);
    const DiceData* more =
        own ? dice.GetDiceDataByOptions(_offer.WinCredits, _offer.Ratio, own->DiceNum + 1) : nullptr;
    // At the same price nobody would want fewer.
    if (!more || DiceConfig::GetIAPIdByDifferentUser(*own) == DiceConfig::GetIAPIdByDifferentUser(*more))
        return nullptr;
    return _offer.DiceData.DiceNum == own->DiceNum ? more : own;
}

void DiceManager::SwitchDice() {
    if (const DiceData* other = OtherDice()) {
        _offer.DiceData = *other;
        _purchaseKey.clear(); // should it still be paid, those dice are gone
    }
}

const IAPCatalogData* DiceManager::Product() const {
    return IAPCatalogConfig::Instance().FindIAPItemByID(
        std::to_string(DiceConfig::GetIAPIdByDifferentUser(_offer.DiceData)));
}

std::uint64_t DiceManager::ExtraCredits(const IAPCatalogData& product) {
    return product.Price > kPriceWithoutExtra ? static_cast<std::uint64_t>(product.NewCREDITS) : 0;
}

// Needs both tokens; a total of 7 with a win of 1,000 gives 7,000 credits.
std::optional<DiceManager::Result> DiceManager::ResultOf(const IAPData& purchase) {
    const auto total = FindNumber(purchase, kTotal), win = FindNumber(purchase, kWin);
    return total && win ? std::optional(Result{static_cast<int>(*total), *win, *total * *win}) : std::nullopt;
}

void DiceManager::Roll() {
    if (const IAPCatalogData* product = Product())
        StoreManager::Instance().InitiatePurchase(product->ID);
}

void DiceManager::NoteRoll(IAPData& purchase) {
    const IAPCatalogData* product = Product();
    // Keeps dice tokens out of purchases of anything else. Zero WinCredits means that no offer is
    // open, as after EndOffer.
    if (_offer.WinCredits == 0 || !product || purchase.LocalItemId != product->ID)
        return;
    purchase.tokens[kTotal] = std::to_string(DiceHelper::PlayDiceResult(_offer.DiceData));
    purchase.tokens[kWin] = std::to_string(_offer.WinCredits);
    _purchaseKey = purchase.PurchaseKey;
}

GrantedPurchase DiceManager::Grant(const IAPCatalogData& row, const IAPData& purchase) {
    UserDeviceLocalData& device = UserDeviceLocalData::Instance();
    // Both happen even if the tokens are lost: paying starts the one-day pause and wipes earlier
    // refusals.
    device.LastPayForDiceDate = NetworkTimeHelper::Instance().GetNowTime();
    device.CloseDicePageCount = 0;
    const std::optional<Result> roll = ResultOf(purchase);
    // The purchase is paid, so without a readable roll it brings credits worked out from the
    // price.
    if (!roll) {
        const std::uint64_t credits = CreditsSoldFor(row.Price);
        SaveBuyItem::AddCreditsAndLucky(row, credits);
        return {credits};
    }
    const std::uint64_t extra = ExtraCredits(row);
    SaveBuyItem::AddCreditsAndLucky(row, roll->Credits, extra);
    AnalysisManager::Instance().OnDiceGameOver(roll->Total, static_cast<std::int64_t>(roll->Win), row.Price);
    // False for a roll paid after its window closed or its dice were switched, since the key is
    // gone by then.
    return {roll->Credits + extra, /*IsShownByItself=*/purchase.PurchaseKey == _purchaseKey};
}

void DiceManager::OnPurchaseGranted(const IAPData& purchase) {
    if (purchase.PurchaseKey != _purchaseKey)
        return;
    // Product and tokens are read unchecked, relying on NoteRoll, which sets the key after it has
    // found the one and written the others. The dice count in _offer still fits, as SwitchDice
    // clears the key.
    const IAPCatalogData& product = *IAPCatalogConfig::Instance().FindIAPItemByID(purchase.LocalItemId);
    const Result roll = *ResultOf(purchase);
    TovrelEventManager::instance().Raise(
        DiceGameStartEvent{roll.Total, _offer.DiceData.DiceNum, roll.Credits + ExtraCredits(product)});
}

void DiceManager::NoteRefusal() {
    UserDeviceLocalData& device = UserDeviceLocalData::Instance();
    // Refusals 1 and 2 are just counted; the third stamps the date that UserInNoDisturbState reads
    // and starts again at 0.
    device.CloseDicePageCount = device.CloseDicePageCount + 1;
    if (device.CloseDicePageCount < kRefusalsBeforePause)
        return;
    device.LastCloseDicePageDate = NetworkTimeHelper::Instance().GetNowTime();
    device.CloseDicePageCount = 0;
}

void DiceManager::EndOffer() {
    _offer = {};
    _purchaseKey.clear();
    TovrelEventManager::instance().Raise(DiceCloseEvent());
}
