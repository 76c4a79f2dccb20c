/*
 * Splits bets over a ladder of banks: the first that isn't full takes its share, and what is left
 * of the bet goes on to the next. The account keeps raw coins by level; GetCoinsByLevel sums them
 * up to a level and inflates the sum. That amount is noted in the tokens of a purchase, and
 * PayBanks later empties the banks and pays the greater of the token and their present content.
 * The code changes the account but doesn't call Save itself.
 */
#include "store/rules/NewPiggyBankManager.h"

#include "config/NewPiggyBankConfig.h"
#include "config/NumericalInflationController.h"
#include "events/MachineEvents.h"
#include "events/StoreEvents.h"
#include "framework/TovrelEventManager.h"
#include "store/rules/PiggyBankManager.h"
#include "store/rules/PurchaseGrants.h"
#include "store/rules/SaveBuyItem.h"
#include "store/rules/StoreManager.h"
#include "tables/IAPCatalogData.h"
#include "userdata/IAPData.h"
#include "userdata/UserBasicData.h"

namespace {

constexpr const char* kContent = "PiggyBankCoins"; // token of a purchase

using Coins = std::map<int, std::uint64_t>; // by level; a bank that is missing is new

const std::vector<NewPiggyBankData>& Banks() {
    return NewPiggyBankConfig::Instance().Datas();
}

// Writes a missing bank into the map, so that the reference can be filled; the overload below only
// reads.
std::uint64_t& CoinsIn(const NewPiggyBankData& bank, Coins& coins) {
    return coins.try_emplace(bank.Level, bank.InitCoins).first->second;
}

std::uint64_t CoinsIn(const NewPiggyBankData& bank) {
    const Coins& coins = UserBasicData::Instance().NewPiggyBankCoins;
    const auto found = coins.find(bank.Level);
    return found == coins.end() ? static_cast<std::uint64_t>(bank.InitCoins) : found->second;
}

std::uint64_t Capacity(const NewPiggyBankData& bank) {
    return static_cast<std::uint64_t>(bank.MaxCoins - bank.MinCoins);
}

bool IsFull(const NewPiggyBankData& bank) {
    return CoinsIn(bank) >= Capacity(bank);
}

// Takes what it needs of the bet. Shares are products in single precision that count with seven digits.
void Fill(const NewPiggyBankData& bank, std::uint64_t& coins, std::uint64_t& bet) {
    // The bank must not be full, or a later difference could wrap. With a capacity of 1000, 900
    // coins in it, a ratio of 0.5 and a bet of 300, the share is 150 but the room 100: the bank
    // becomes full, 200 of the bet are used, and 100 go on to the next bank.
    const std::uint64_t room = Capacity(bank) - coins;
    const Decimal share = Decimal::FromSingle(bank.IncreaseRatio * static_cast<float>(bet));
    if (Decimal(room) > share) {
        coins += share.Truncate();
        bet = 0;
        return;
    }
    coins = Capacity(bank);
    const auto used =
        Decimal::FromSingle(static_cast<float>(room) / bank.IncreaseRatio).Truncate<std::uint64_t>();
    // Rounding can make the used part larger than the bet; without the minimum the unsigned rest
    // would wrap.
    bet -= std::min(used, bet);
}

} // namespace

void NewPiggyBankManager::Init() {
    TovrelEventManager::instance().AddListener(this, &NewPiggyBankManager::OnSpin);
    StoreManager::Instance().NotePurchaseEvent.Add(this, [this](IAPData& purchase) {
        if (const NewPiggyBankData* bank =
                NewPiggyBankConfig::Instance().GetDataByProductId(purchase.LocalItemId))
            purchase.tokens[kContent] = std::to_string(GetCoinsByLevel(bank->Level));
    });
}

// Whoever saves in the middle of a round, as for a purchase, saves what its spins have put in. If the game is
// killed then, they are played again.
void NewPiggyBankManager::OnSpin(const SpinEvent& event) {
    UserBasicData& player = UserBasicData::Instance();
    *player.BetsPlayed += event.BetAmount;
    // BetsInPiggyBanks is the highest BetsPlayed that has been put in. If it stands at 1300 and
    // play resumes from 1000, spins of 100 that reach 1100, 1200 and 1300 are skipped, and the one
    // that reaches 1400 fills the banks again.
    if (player.BetsPlayed <= player.BetsInPiggyBanks)
        return;
    player.BetsInPiggyBanks = player.BetsPlayed.Get();
    TryAddCoins(event.BetAmount);
    PiggyBankManager::Instance().AddCoinsInPiggyBank(event.BetAmount);
}

void NewPiggyBankManager::TryAddCoins(std::uint64_t bet) {
    // Filling a bank can move the current level up, so the growth that the event tells includes
    // what the next bank already held.
    const std::uint64_t before = GetCurrentCoins();
    Coins& coins = *UserBasicData::Instance().NewPiggyBankCoins;
    for (const NewPiggyBankData& bank : Banks()) {
        if (bet > 0 && !IsFull(bank))
            Fill(bank, CoinsIn(bank, coins), bet);
    }
    if (const std::uint64_t after = GetCurrentCoins(); after != before)
        TovrelEventManager::instance().Raise(PiggyBankChangeEvent{static_cast<std::int64_t>(after - before)});
}

// Zeros are stored rather than entries erased, because a missing entry reads as InitCoins.
void NewPiggyBankManager::ClearAllBanks(bool forceToZero) {
    Coins& coins = *UserBasicData::Instance().NewPiggyBankCoins;
    for (const NewPiggyBankData& bank : Banks())
        coins[bank.Level] = forceToZero ? 0 : static_cast<std::uint64_t>(bank.InitCoins);
}

std::uint64_t NewPiggyBankManager::WithdrawBankCoins(int level) {
    // Must be read before the loop resets these banks. Higher banks keep their coins.
    const std::uint64_t content = GetCoinsByLevel(level);
    Coins& coins = *UserBasicData::Instance().NewPiggyBankCoins;
    for (const NewPiggyBankData& bank : Banks()) {
        if (bank.Level <= level)
            coins[bank.Level] = static_cast<std::uint64_t>(bank.InitCoins);
    }
    return content;
}

std::uint64_t NewPiggyBankManager::PayBanks(const IAPCatalogData& row, const IAPData& purchase) {
    const NewPiggyBankData* bank = NewPiggyBankConfig::Instance().GetDataByProductId(row.ID);
    const std::uint64_t content = WithdrawBankCoins(bank->Level);
    // If 5000 was noted and the banks hold 5200 by now, 5200 is paid; if they were emptied in
    // between, still 5000.
    const std::uint64_t reward = std::max(content, FindNumber(purchase, kContent).value_or(0));
    SaveBuyItem::AddCreditsAndLucky(row, reward);
    TovrelEventManager::instance().Raise(BuyPiggyBankSuccessEvent{reward});
    TovrelEventManager::instance().Raise(PiggyBankChangeEvent{-1});
    return reward;
}

int NewPiggyBankManager::GetCurrentLevel() const {
    if (Banks().empty())
        return -1;
    // Goes by table order, as TryAddCoins does, so the rows must stand by rising level.
    const auto filling = std::ranges::find_if_not(Banks(), IsFull);
    return (filling == Banks().end() ? Banks().back() : *filling).Level;
}

bool NewPiggyBankManager::IsBankFull(int level) const {
    const NewPiggyBankData* bank = NewPiggyBankConfig::Instance().GetDataByLevel(level);
    // A level that the table doesn't have counts as full.
    return !bank || IsFull(*bank);
}

bool NewPiggyBankManager::IsAllBanksFull() const {
    return std::ranges::all_of(Banks(), IsFull);
}

std::uint64_t NewPiggyBankManager::GetCoinsByLevel(int level) const {
    std::uint64_t coins = 0;
    for (const NewPiggyBankData& bank : Banks()) {
        if (bank.Level <= level)
            coins += CoinsIn(bank);
    }
    return NumericalInflationController::Instance().InflateCredits(InflatioType::PiggyBank, coins).Truncate();
}
