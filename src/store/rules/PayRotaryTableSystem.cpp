/*
 * Sells spins whose result is fixed before they are granted. BeginOffer holds the level and its
 * prizes; NoteSpin draws the cell and writes it with the prize into the tokens of the purchase.
 * Grant pays by these tokens and moves the level up, and OnPurchaseGranted raises the event for
 * the window, but only for the purchase whose key the offer remembers. Spins of other purchases
 * are granted without it.
 */
#include "store/rules/PayRotaryTableSystem.h"

#include "config/IAPCatalogConfig.h"
#include "config/PayRotaryTableConfig.h"
#include "events/StoreEvents.h"
#include "framework/NetworkTimeHelper.h"
#include "framework/TovrelEventManager.h"
#include "sdk/analytics/AnalysisManager.h"
#include "store/rules/SaveBuyItem.h"
#include "store/rules/StoreManager.h"
#include "userdata/IAPData.h"
#include "userdata/UserBasicData.h"
#include "utility/RandomUtility.h"

#include <cmath>
#include <numeric>

namespace {

// The place in the list gives the level, so the order must match the levels of the wheel's table.
constexpr const char* kProducts[] = {"23", "46", "47", "48"}; // of each level
constexpr int kLevels = std::size(kProducts);
constexpr std::chrono::months kRecent{3};

constexpr const char *kCell = "WheelCell", *kPrize = "WheelCredits"; // tokens of a purchase

int LevelOf(const std::string& product) { // 0 for others
    const auto* found = std::ranges::find(kProducts, product);
    return found == std::end(kProducts) ? 0 : static_cast<int>(found - kProducts) + 1;
}

DateTime RecentlyFrom(DateTime now) {
    // Taking off months keeps the day, which may not exist: 31 May gives 31 February, which
    // becomes the last of February. The time of day is added back.
    std::chrono::year_month_day day = std::chrono::year_month_day(DayOf(now)) - kRecent;
    if (!day.ok()) // the 31st of a shorter month
        day = day.year() / day.month() / std::chrono::last;
    return std::chrono::local_days(day) + (now - DayOf(now));
}

// The level whose price is nearest to what the player has paid lately, at a time.
int LevelForPayments() {
    float sum = 0;
    int count = 0;
    const auto& payments = UserBasicData::Instance().PayRecords.Get();
    const DateTime since = RecentlyFrom(NetworkTimeHelper::Instance().GetNowTime());
    for (auto payment = payments.lower_bound(since); payment != payments.end(); ++payment) {
        sum += payment->second;
        ++count;
    }
    int level = 1;
    float nearest = std::numeric_limits<float>::max();
    // Payments of 5, 10 and 30 average 15. With prices of 5, 10, 20 and 50, levels 2 and 3 are
    // equally near, and the lower wins, as only a smaller distance replaces it. Without payments
    // the loop is skipped, which also avoids a division by 0, and the level stays 1.
    for (int i = 1; i <= kLevels && count > 0; ++i) {
        const IAPCatalogData* product = IAPCatalogConfig::Instance().FindIAPItemByID(kProducts[i - 1]);
        const float distance = product ? std::abs(product->Price - sum / static_cast<float>(count)) : nearest;
        if (distance < nearest) {
            nearest = distance;
            level = i;
        }
    }
    return level;
}

} // namespace

void PayRotaryTableSystem::Init() {
    StoreManager::Instance().NotePurchaseEvent.Add(this, &PayRotaryTableSystem::NoteSpin);
    StoreManager::Instance().OnPurchaseGrantedEvent.Add(this, &PayRotaryTableSystem::OnPurchaseGranted);
}

int PayRotaryTableSystem::GetWheelOfLuckID() {
    Saved<int>& level = UserBasicData::Instance().WheelLevel;
    // Below 0 the level isn't set yet. It is derived from the payments and saved; after that
    // SetWheelLevel moves it by steps.
    if (level < 0)
        level.Set(LevelForPayments(), /*save=*/true);
    return std::clamp(level.Get(), 1, kLevels);
}

void PayRotaryTableSystem::SetWheelLevel(bool add) {
    const int level = GetWheelOfLuckID() + (add ? 1 : -1);
    UserBasicData::Instance().WheelLevel.Set(std::clamp(level, 1, kLevels), /*save=*/true);
}

void PayRotaryTableSystem::BeginOffer() {
    _level = GetWheelOfLuckID();
    _prizes = PayRotaryTableConfig::Instance().GetBonusListById(_level);
    // A spin of an earlier offer that is paid late must not be taken for one of this offer.
    _purchaseKey.clear();
}

void PayRotaryTableSystem::EndOffer() {
    // Reset before the event, so that its listeners find no offer and may begin a new one.
    _level = 0;
    _purchaseKey.clear();
    onRotaryTableClose.Raise();
}

std::int64_t PayRotaryTableSystem::GetMaxReward() const {
    return _prizes.empty() ? 0 : std::ranges::max(_prizes);
}

const IAPCatalogData* PayRotaryTableSystem::Product() const {
    return _level == 0 ? nullptr : IAPCatalogConfig::Instance().FindIAPItemByID(kProducts[_level - 1]);
}

void PayRotaryTableSystem::PayForPlayingGame() {
    if (const IAPCatalogData* product = Product())
        StoreManager::Instance().InitiatePurchase(product->ID);
}

void PayRotaryTableSystem::NoteSpin(IAPData& purchase) {
    // Goes by the product and not by the offer, so a spin bought without the window gets its
    // result as well.
    const int level = LevelOf(purchase.LocalItemId);
    if (level == 0)
        return;
    const Result result = Draw(level);
    purchase.tokens[kCell] = std::to_string(result.Cell);
    purchase.tokens[kPrize] = std::to_string(result.Credits);
    if (level == _level)
        _purchaseKey = purchase.PurchaseKey;
}

PayRotaryTableSystem::Result PayRotaryTableSystem::Draw(int level) const {
    const PayRotaryTableConfig& wheel = PayRotaryTableConfig::Instance();
    // For the offer's level the prizes held since BeginOffer count, not the table's present ones.
    // Prizes and chances go by cell: with prizes of 100, 500 and 2000 the cells are 0, 1 and 2,
    // and a roll of 1 pays 500.
    const std::vector<std::int64_t> prizes = level == _level ? _prizes : wheel.GetBonusListById(level);
    const std::vector<float> chances = wheel.GetProbListById(level, UserBasicData::Instance().BonusDaysType);
    std::vector<int> cells(prizes.size());
    std::iota(cells.begin(), cells.end(), 0);
    const int cell = RandomUtility::RollSingleIntByRatios(RandomUtility::SharedGenerator(), cells, chances);
    return {cell, static_cast<std::uint64_t>(prizes[static_cast<std::size_t>(cell)])};
}

std::optional<PayRotaryTableSystem::Result> PayRotaryTableSystem::ResultOf(const IAPData& purchase) {
    const auto cell = FindNumber(purchase, kCell), prize = FindNumber(purchase, kPrize);
    return cell && prize ? std::optional(Result{static_cast<int>(*cell), *prize}) : std::nullopt;
}

GrantedPurchase PayRotaryTableSystem::Grant(const IAPCatalogData& row, const IAPData& purchase) {
    const std::optional<Result> drawn = ResultOf(purchase);
    // Without tokens a new draw is made at the level of the product that was paid, not at the
    // player's, which may have moved since.
    const std::uint64_t credits = (drawn ? *drawn : Draw(LevelOf(row.ID))).Credits;
    SaveBuyItem::AddCreditsAndLucky(row, credits);
    SetWheelLevel(/*add=*/true);
    AnalysisManager::Instance().OnWheelOfLuckEnd(credits, credits);
    return {credits, /*IsShownByItself=*/purchase.PurchaseKey == _purchaseKey};
}

void PayRotaryTableSystem::OnPurchaseGranted(const IAPData& purchase) {
    if (purchase.PurchaseKey == _purchaseKey)
        TovrelEventManager::instance().Raise(OnStorePurchaseSucceed{&purchase});
}
