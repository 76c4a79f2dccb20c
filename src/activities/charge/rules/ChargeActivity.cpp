/*
 * Runs the chain of packs: which one is next, what it costs and brings, and how it is taken.
 * StartPurchase gives a free pack at once and hands a paid one to StoreManager. For a paid one,
 * NotePurchase writes credits, pack and run into the purchase, and Grant pays by these tokens.
 * Both ways meet in TurnNextCharge, which moves the player's count on, saves it and tells the
 * views.
 */
#include "activities/charge/rules/ChargeActivity.h"

#include "activities/rules/ActivityManager.h"
#include "assets/ActivityAssetManager.h"
#include "config/ActivityConfig.h"
#include "config/IAPCatalogConfig.h"
#include "config/NumericalInflationController.h"
#include "events/CreditsEvents.h"
#include "framework/NetworkTimeHelper.h"
#include "framework/TovrelEventManager.h"
#include "sdk/analytics/AnalysisManager.h"
#include "store/rules/PurchaseGrants.h"
#include "store/rules/SaveBuyItem.h"
#include "store/rules/StoreManager.h"
#include "userdata/CreditsManager.h"
#include "userdata/IAPData.h"
#include "userdata/SaveOnce.h"
#include "userdata/UserBasicData.h"
#include "userdata/UserDeviceLocalData.h"
#include "utility/StringParsing.h"

namespace {

constexpr std::uint64_t kPause = 300; // seconds between two times that the window opens by itself

// Tokens of a purchase. A run is named by the time at which it began for the player.
constexpr const char *kCredits = "ChargeCredits", *kPack = "ChargePack", *kRun = "ChargeRun";

UserBasicData& Player() {
    return UserBasicData::Instance();
}

std::uint64_t Now() {
    return NetworkTimeHelper::Instance().GetNowTimeStamp();
}

// Of texts such as "71;72;73", which have one for each kind of payer.
std::string GetForPayer(const std::string& texts) {
    // The limits belong to the lower tier: with "71;72;73", 200 paid gives 71, 500 and 1000 give
    // 72, and more gives 73. A text without a part for the tier makes at() throw.
    const float paid = Player().TotalPayAmount;
    const std::size_t tier = paid <= 200 ? 0 : paid <= 1000 ? 1 : 2;
    return StringUtility::Split(texts, ';').at(tier);
}

} // namespace

bool ChargeActivity::OpenActivity() {
    _packs = ActivityAssetManager::Instance().LoadAssetFromAssetBundle<ChargeActivitySheet>(
        ActivityData.BundleName, std::string(ActivitiesConfig::ExcelName) + "_ChargeActivity");
    // Packs are read by index without a check, so fewer rows than PackCount must not open. Further
    // rows are allowed but not reached.
    if (!_packs || _packs->DataArray.size() < PackCount)
        return false;
    StoreManager::Instance().NotePurchaseEvent.Add(
        this, [this](IAPData& purchase) { NotePurchase(purchase); });
    return ActivityBase::OpenActivity();
}

bool ChargeActivity::IsFirstOpen() const {
    return Player().ChargeActivityStartTimeStamp < static_cast<std::uint64_t>(ActivityData.StartDate);
}

void ChargeActivity::FreshData() {
    // The stamp also names the run: a purchase noted under an earlier one no longer matches in
    // Grant and cannot move the new chain.
    Player().ChargeActivityStartTimeStamp = Now();
    Player().ChargeActivityCurCount = 0;
    Player().Save();
}

bool ChargeActivity::ShouldPopActiveWindow() const {
    // With the window last opened at 1000, it may come by itself again from 1300 on.
    return CanBuy() && Now() >= UserDeviceLocalData::Instance().LastPopChargeActivityTimeStamp + kPause;
}

int ChargeActivity::CurCount() {
    return Player().ChargeActivityCurCount;
}

std::uint64_t ChargeActivity::GetCredits(int pack) const {
    const std::string credits = GetForPayer(_packs->DataArray[static_cast<std::size_t>(pack)].Credits);
    // Free packs are inflated like paid ones; a fraction of a credit is dropped.
    return NumericalInflationController::Instance()
        .InflateCredits(InflatioType::IAP, StringUtility::Convert<std::uint64_t>(credits))
        .Truncate();
}

std::string ChargeActivity::GetProductId(int pack) const {
    return GetForPayer(_packs->DataArray[static_cast<std::size_t>(pack)].ProductId);
}

void ChargeActivity::StartPurchase(int pack) {
    if (pack != CurCount())
        return; // it has just been taken
    if (!IsFree(pack)) {
        // The chain does not move yet, only once Grant has the payment.
        StoreManager::Instance().InitiatePurchase(GetProductId(pack));
        return;
    }
    {
        const SaveOnce once;
        const std::uint64_t credits = GetCredits(pack);
        CreditsManager::Instance().AddCredits(credits, CreditsChangeSource::Free);
        TurnNextCharge(credits);
    }
    TovrelEventManager::instance().Raise(CollectingCoinsEffectEvent{-1});
}

void ChargeActivity::NotePurchase(IAPData& purchase) const {
    if (!CanBuy() || purchase.LocalItemId != GetProductId(CurCount()))
        return;
    // The amount is fixed now because GetCredits goes by what the player has paid in total, which
    // may put them in another tier by the time of the grant.
    purchase.tokens[kCredits] = std::to_string(GetCredits(CurCount()));
    purchase.tokens[kPack] = std::to_string(CurCount());
    purchase.tokens[kRun] = std::to_string(Player().ChargeActivityStartTimeStamp);
}

GrantedPurchase ChargeActivity::Grant(const IAPCatalogData& row, const IAPData& purchase) {
    // Without the token, the credits follow from the price of the catalog row.
    const std::uint64_t credits = FindNumber(purchase, kCredits).value_or(CreditsSoldFor(row.Price));
    SaveBuyItem::AddCreditsAndLucky(row, credits);
    // The credits are given in any case, but the chain moves only for the pack that is still next.
    // If pack 2 is paid twice, the first grant sets the count to 3 and the second leaves it there.
    // A missing token is equal to no number, so it does not move the chain.
    if (FindNumber(purchase, kRun) == Player().ChargeActivityStartTimeStamp.Get() &&
        FindNumber(purchase, kPack) == static_cast<std::uint64_t>(CurCount()))
        TurnNextCharge(credits);
    return {credits};
}

void ChargeActivity::TurnNextCharge(std::uint64_t credits) {
    // Tracked before the count goes up, so that it reports the index of the pack just taken.
    AnalysisManager::Instance().TrackUplifting(CurCount(), credits);
    ++*Player().ChargeActivityCurCount;
    Player().Save();
    // Raised last, since the listeners read the new count. A grant can also come when no activity
    // is open, and then there is nobody to tell.
    if (auto* open = ActivityManager::Opened<ChargeActivity>())
        open->OnActivityStateChange.Raise();
}
