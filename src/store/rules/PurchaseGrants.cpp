#include "store/rules/PurchaseGrants.h"

#include "activities/bingo/rules/NewBingoActivity.h"
#include "activities/cashback/rules/CashBackActivity.h"
#include "activities/charge/rules/ChargeActivity.h"
#include "activities/snakes/rules/NewSnakeLadderActivity.h"
#include "config/GroupConfig.h"
#include "config/IAPCatalogConfig.h"
#include "config/NewPiggyBankConfig.h"
#include "missions/rules/PassManager.h"
#include "store/rules/DiceManager.h"
#include "store/rules/DiscountManager.h"
#include "store/rules/NewPiggyBankManager.h"
#include "store/rules/OneTimeOfferManager.h"
#include "store/rules/PayRotaryTableSystem.h"
#include "store/rules/PiggyBankManager.h"
#include "store/rules/ReviveActivityManager.h"
#include "store/rules/SaveBuyItem.h"
#include "store/rules/StoreModel.h"
#include "userdata/CreditsManager.h"
#include "userdata/IAPData.h"
#include "userdata/UserBasicData.h"
#include "utility/NumberText.h"

namespace {

constexpr const char *kCredits = "Credits", *kWithoutPromotion = "CreditsWithoutPromotion";

std::uint64_t CreditsNow(const IAPCatalogData& row) {
    return IAPCatalogConfig::Instance().GetCreditsWithoutPromotion(row);
}

std::optional<GrantedPurchase> PayCredits(const IAPCatalogData& row, const IAPData& purchase) {
    const std::uint64_t credits = GetShownCredits(row, purchase);
    const std::uint64_t usual = FindNumber(purchase, kWithoutPromotion).value_or(CreditsNow(row));
    SaveBuyItem::PayCredits(row, credits, usual, CreditsChangeSource::Pay);
    return GrantedPurchase{credits};
}

// These two have windows that show what was bought. Without its window, as when the payment comes after it
// was closed, the player is told like anybody else.
std::optional<GrantedPurchase> PaySuperVipCard(const IAPCatalogData& row, const IAPData& purchase) {
    const bool isShown = StoreModel::Instance().IsStoreOpening(StoreType::SuperVIP);
    return GrantedPurchase{PayCredits(row, purchase)->Credits, isShown};
}

std::optional<GrantedPurchase> PayPiggyBank(const IAPCatalogData& row, const IAPData& purchase) {
    const bool isShown = StoreModel::Instance().IsStoreOpening(StoreType::PiggyBank);
    const bool isClassic = !NewPiggyBankConfig::Instance().GetDataByProductId(row.ID);
    return GrantedPurchase{
        isClassic ? PiggyBankManager::Instance().BuySuccess(row, purchase)
                  : NewPiggyBankManager::Instance().PayBanks(row, purchase),
        isShown};
}

template <class Manager>
std::optional<GrantedPurchase> GrantBy(const IAPCatalogData& row, const IAPData& purchase) {
    return Manager::Instance().Grant(row, purchase);
}

std::optional<GrantedPurchase> PayCashBack(const IAPCatalogData& row, const IAPData& purchase) {
    CashBackActivity::PurchaseSuccess(purchase);
    return PayCredits(row, purchase);
}

std::optional<GrantedPurchase> PayCharge(const IAPCatalogData& row, const IAPData& purchase) {
    return ChargeActivity::Grant(row, purchase);
}

template <class Activity>
std::optional<GrantedPurchase> PayProp(const IAPCatalogData& row, const IAPData& purchase) {
    return Activity::Grant(row, purchase);
}

std::optional<GrantedPurchase> PayPass(const IAPCatalogData&, const IAPData&) {
    return PassManager::Instance().GrantPass();
}

std::optional<GrantedPurchase> PayPassLevels(const IAPCatalogData& row, const IAPData&) {
    return PassManager::Instance().GrantLevels(row);
}

// A player buys it once.
std::optional<GrantedPurchase> PaySuperOffer(const IAPCatalogData& row, const IAPData& purchase) {
    UserBasicData::Instance().HasBoughtSuperOffer = true;
    return PayCredits(row, purchase);
}

// A feature that sells something adds its line.
constexpr PurchaseGrant kGrants[] = {
    {ProductFeature::None, PayCredits},
    {ProductFeature::TimeLimited, PaySuperOffer, /*IsSoldOnce=*/true},
    {ProductFeature::MORE, PayCredits},
    {ProductFeature::SuperVIPCard, PaySuperVipCard},
    {ProductFeature::BecomeAVIP, PayCredits, /*IsSoldOnce=*/true},
    {ProductFeature::VIPBoom1, PayCredits, /*IsSoldOnce=*/true},
    {ProductFeature::VIPBoom2, PayCredits, /*IsSoldOnce=*/true},
    {ProductFeature::VIPBoom3, PayCredits, /*IsSoldOnce=*/true},
    {ProductFeature::Revive, GrantBy<ReviveActivityManager>, /*IsSoldOnce=*/true},
    {ProductFeature::Dice, GrantBy<DiceManager>},
    {ProductFeature::WheelOfLuck, GrantBy<PayRotaryTableSystem>},
    {ProductFeature::PiggyBank, PayPiggyBank, /*IsSoldOnce=*/true},
    {ProductFeature::PassBuy, PayPass, /*IsSoldOnce=*/true},
    {ProductFeature::PassLevel, PayPassLevels},
    {ProductFeature::SnakeLadderProp, PayProp<NewSnakeLadderActivity>},
    {ProductFeature::BingoProp, PayProp<NewBingoActivity>},
    {ProductFeature::CashBack, PayCashBack, /*IsSoldOnce=*/true},
    {ProductFeature::Charge, PayCharge, /*IsSoldOnce=*/true},
};

} // namespace

const PurchaseGrant* FindPurchaseGrant(const IAPCatalogData& row) {
    const auto* grant =
        std::ranges::find(kGrants, IAPCatalogConfig::GetFeature(row.Title), &PurchaseGrant::Feature);
    return grant == std::end(kGrants) ? nullptr : grant;
}

bool ExcludeEachOther(const IAPData& one, const IAPData& other) {
    const IAPCatalogData* row = IAPCatalogConfig::Instance().FindIAPItemByID(one.LocalItemId);
    const IAPCatalogData* otherRow = IAPCatalogConfig::Instance().FindIAPItemByID(other.LocalItemId);
    const PurchaseGrant* grant = row ? FindPurchaseGrant(*row) : nullptr;
    const bool isSameOffer = grant && otherRow &&
        (grant->IsSoldOnce ? grant == FindPurchaseGrant(*otherRow)
                           : row == otherRow && OneTimeOfferManager::Instance().IsStep(row->ID));
    return isSameOffer || DiscountManager::HaveSameDiscount(one, other);
}

std::optional<std::uint64_t> FindNumber(const IAPData& purchase, const std::string& token) {
    const auto found = purchase.tokens.find(token);
    return found == purchase.tokens.end() ? std::nullopt : NumberText::Read<std::uint64_t>(found->second);
}

void NoteCredits(IAPData& purchase) {
    const IAPCatalogData* row = IAPCatalogConfig::Instance().FindIAPItemByID(purchase.LocalItemId);
    if (!row)
        return;
    const std::uint64_t credits = IAPCatalogConfig::Instance().GetCreditsWithPromotion(
        *row, DiscountManager::Instance().GetDiscountFactor());
    purchase.tokens[kCredits] = std::to_string(credits);
    purchase.tokens[kWithoutPromotion] = std::to_string(CreditsNow(*row));
}

std::uint64_t GetShownCredits(const IAPCatalogData& row, const IAPData& purchase) {
    return FindNumber(purchase, kCredits).value_or(CreditsNow(row));
}

std::uint64_t CreditsSoldFor(float price) {
    std::uint64_t most = 0;
    for (const int id : GroupConfig::Instance().GetProductIDArray(StoreType::Buy)) {
        const IAPCatalogData* row = IAPCatalogConfig::Instance().FindIAPItemByID(std::to_string(id));
        if (row && row->Price <= price)
            most = std::max(most, CreditsNow(*row));
    }
    return most;
}
