/*
 * Keeps one piggy bank at a time, chosen by how often the player has paid for one. Bets put coins
 * into it through the bands of a table, up to the credits of the product that sells it. The
 * account keeps the coins without the sale factor, which is applied when the content is noted in a
 * purchase or paid. BuySuccess pays, counts the purchase and then starts the next bank with its
 * InitCredit.
 */
#include "store/rules/PiggyBankManager.h"

#include "config/IAPCatalogConfig.h"
#include "config/PiggyBankConfig.h"
#include "config/PiggyInfoConfig.h"
#include "events/AccountEvents.h"
#include "events/StoreEvents.h"
#include "framework/TovrelEventManager.h"
#include "store/rules/PurchaseGrants.h"
#include "store/rules/SaveBuyItem.h"
#include "store/rules/StoreManager.h"
#include "userdata/IAPData.h"
#include "userdata/UserBasicData.h"

#include <cmath>

namespace {

constexpr const char* kContent = "PiggyBankCoins"; // token of a purchase

UserBasicData& Player() {
    return UserBasicData::Instance();
}

const PiggyInfoData* NextBank() {
    return PiggyInfoConfig::Instance().FindPiggyInfoDataWithPayTimes(Player().TimesHasPaidInPiggy + 1);
}

} // namespace

void PiggyBankManager::Init() {
    LimitCoins();
    TovrelEventManager::instance().AddListener(this, &PiggyBankManager::OnUserDataLoad);
    StoreManager::Instance().NotePurchaseEvent.Add(this, [this](IAPData& purchase) {
        if (purchase.LocalItemId == GetProductID())
            purchase.tokens[kContent] = std::to_string(GetCurrentPiggyCredits());
    });
}

// The product may have become smaller since they were saved.
void PiggyBankManager::LimitCoins() {
    Player().PiggyBankCoins = std::min(Player().PiggyBankCoins.Get(), GetCreditLimit());
}

// The fuller it is, the less of a bet goes into it.
void PiggyBankManager::AddCoinsInPiggyBank(std::uint64_t credits) {
    const int before = Player().PiggyBankCoins;
    std::int64_t coins = before;
    const PiggyBankData* band = nullptr;
    // Goes band by band. At 900 coins, in a band up to 1000 with a rate of 0.1, a bet of 3000
    // spends 1000 on the missing 100; the other 2000 go on at the next band's rate, say 0.05, and
    // bring 100 more. The lookup at a band's MaxCredits must give the next band, or the loop
    // wouldn't end.
    while ((band = PiggyBankConfig::Instance().FindPiggyBankDataWithCoins(static_cast<int>(coins)))) {
        const auto missing = static_cast<float>(band->MaxCredits - coins);
        const auto needed = static_cast<std::uint64_t>(
            std::max(std::nearbyint(missing / band->ConversionRate), 0.0f)); // half to even, as below
        // A MaxCredits of 0 marks a band without an end, which takes all that is left of the bet.
        if (band->MaxCredits == 0 || credits < needed)
            break;
        coins = band->MaxCredits;
        credits -= needed;
    }
    if (!band)
        return;
    coins += std::llrint(band->ConversionRate * static_cast<float>(credits));
    Player().PiggyBankCoins = static_cast<int>(std::min<std::int64_t>(coins, GetCreditLimit()));
    TovrelEventManager::instance().Raise(PiggyBankChangeEvent{coins - before});
}

std::uint64_t PiggyBankManager::BuySuccess(const IAPCatalogData& item, const IAPData& purchase) {
    const auto coins = static_cast<std::uint64_t>(Player().PiggyBankCoins.Get());
    const std::uint64_t amount =
        std::max(GetCurrentPiggyCredits(), FindNumber(purchase, kContent).value_or(0));
    // For a factor of 1 or more the amount is at least the coins, so the unsigned difference can't
    // wrap: 1000 coins at a factor of 2 make 2000, of which 1000 are passed separately.
    SaveBuyItem::AddCreditsAndLucky(item, coins, amount - coins); // a sale brings no more luck
    // Must come before NextBank, which looks up the count plus one; otherwise the bank just sold
    // would begin again.
    ++*Player().TimesHasPaidInPiggy;
    TovrelEventManager::instance().Raise(BuyPiggyBankSuccessEvent{amount});
    if (const PiggyInfoData* next = NextBank())
        SetPiggyBank(next->InitCredit);
    return amount;
}

void PiggyBankManager::SetPiggyBank(int coins) {
    const int before = Player().PiggyBankCoins;
    Player().PiggyBankCoins = coins;
    TovrelEventManager::instance().Raise(PiggyBankChangeEvent{coins - before});
}

std::string PiggyBankManager::GetProductID() const {
    const PiggyInfoData* bank = NextBank();
    return bank ? std::to_string(bank->CurItemId) : "";
}

const IAPCatalogData* PiggyBankManager::GetCurStoreItem() const {
    return IAPCatalogConfig::Instance().FindIAPItemByID(GetProductID());
}

// The highest number that the record can keep, if there is no product.
int PiggyBankManager::GetCreditLimit() const {
    const IAPCatalogData* item = GetCurStoreItem();
    const float limit = item ? std::nearbyint(IAPCatalogConfig::Instance().GetNewCredits(*item)) : 0;
    constexpr int kMost = std::numeric_limits<int>::max();
    // As a float kMost becomes 2147483648, which an int can't hold, so the strict comparison keeps
    // the cast in range. The result is above 0 in either case, and the percentages below can
    // divide by it.
    return limit > 0 && limit < static_cast<float>(kMost) ? static_cast<int>(limit) : kMost;
}

bool PiggyBankManager::BankIsFull() const {
    return Player().PiggyBankCoins >= GetCreditLimit();
}

bool PiggyBankManager::IsDoublePiggyBankSale() const {
    return Player().PiggyBankSaleFactor() > 1;
}

std::uint64_t PiggyBankManager::GetCurrentPiggyCredits() const {
    // Widened before the product, since 1500000000 coins at a factor of 2 exceed an int.
    return static_cast<std::uint64_t>(Player().PiggyBankCoins.Get()) *
        static_cast<std::uint64_t>(Player().PiggyBankSaleFactor());
}

float PiggyBankManager::GetShouldGetCredits() const {
    const IAPCatalogData* item = GetCurStoreItem();
    // Takes the discount out again: 2000 credits with a ratio of 100 are 1000 without it.
    return item ? std::trunc(item->NewCREDITS / (1 + item->DiscountRatio / 100)) : 0;
}

float PiggyBankManager::GetCollectPercent() const {
    // A fraction, as in GetStandardPercent: 500 of 2000 give 0.25. GetExtraPercent counts in
    // hundredths instead.
    return static_cast<float>(Player().PiggyBankCoins) / static_cast<float>(GetCreditLimit());
}

float PiggyBankManager::GetStandardPercent() const {
    return GetShouldGetCredits() / static_cast<float>(GetCreditLimit());
}

float PiggyBankManager::GetExtraPercent() const {
    const double standard = GetShouldGetCredits();
    // Rounds up: 4000 against a standard of 3000 are 33.3 percent more and give 34. Below the
    // standard it is negative: 2000 give -33.
    return standard > 0 ? static_cast<float>(std::ceil(
                              (static_cast<double>(GetCurrentPiggyCredits()) - standard) * 100 / standard))
                        : 0;
}
