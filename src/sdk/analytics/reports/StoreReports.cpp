/*
 * Reports visits to the shop, the stages of a purchase, payment milestones and a few paid games. A
 * StoreAnalysisData describes the visit and fills in most columns of the shop and purchase
 * reports, to which the machine and discount are added here. Purchases also go out as letter-key
 * events, and some are passed to AppsFlyer. Milestones meant to be sent once are guarded by bits
 * saved in the user data: the bit is tested first and set right after the report.
 */
#include "config/IAPCatalogConfig.h"
#include "core/features/AdrenergicRTPCtrlMgr.h"
#include "engine/core/Json.h"
#include "progress/rules/VIPSystem.h"
#include "sdk/analytics/AnalysisManager.h"
#include "sdk/analytics/AppsFlyerAdapter.h"
#include "sdk/analytics/PolyAnalysisAdapter.h"
#include "sdk/analytics/reports/ReportValues.h"
#include "store/rules/StoreAnalysisData.h"
#include "userdata/CreditsManager.h"
#include "userdata/UserBasicData.h"

using engine::Json;
using std::to_string;
using namespace ReportValues;

namespace {

constexpr float kMuch = 19.99f; // dollars

// Builds and sends the table report common to the start, success and failure of a purchase. It
// returns the columns so that the caller can reuse figures that FillData put in.
Json ReportPurchase(const std::string& name, const StoreAnalysisData& visit, int discountId) {
    Json columns{{"str6", AnalysisManager::GetCurrentMachineName()}, {"integer4", discountId}};
    // Without a status the column is absent rather than empty.
    if (!visit.BuyStatusInformation.empty())
        columns["str4"] = visit.BuyStatusInformation;
    visit.FillData(columns);
    // The columns are passed without being moved, because they are still needed for the return.
    AnalysisManager::Instance().ReportTable(name, columns);
    return columns;
}

} // namespace

void AnalysisManager::OpenShop(const StoreAnalysisData& visit) {
    const std::string machine = GetCurrentMachineName();
    Json columns{{"str6", machine}};
    visit.FillData(columns);
    ReportTable("OpenShop", std::move(columns));
    // F tells whether the shop was opened from a machine: GetCurrentMachineName gives "None"
    // outside one, which makes F "0".
    TrackPolyEvent(
        "T0C",
        {{"U", UserId()},
         {"M", "0"},
         {"F", OneOrZero(machine != "None")},
         {"G", machine},
         {"S", visit.OpenPosition}});
}

void AnalysisManager::StartPurchase(const StoreAnalysisData& visit, int discountId) {
    ReportPurchase("StartPurchase", visit, discountId);
    const std::string machine = GetCurrentMachineName();
    TrackPolyEvent(
        "T0D",
        {{"U", UserId()},
         {"M", "0"},
         {"F", OneOrZero(machine != "None")},
         {"G", machine},
         {"S", visit.OpenPosition},
         {"I", visit.Purchase.LocalItemId}});
}

// Sends the table report first, because the event needs a figure from its columns. A is the
// present balance and R is that balance plus integer2: with 1000 credits and an integer2 of 500, A
// is "1000" and R is "1500". If integer2 is missing, R equals A.
void AnalysisManager::ChannelSuccessPurchase(const StoreAnalysisData& visit, int discountId) {
    const Json columns = ReportPurchase("ChannelSuccessPurchase", visit, discountId);
    const std::string machine = GetCurrentMachineName();
    const std::uint64_t credits = User().Credits();
    TrackPolyEvent(
        "T0E",
        {{"U", UserId().empty() ? GetTrackUserId() : UserId()},
         {"M", "0"},
         {"G", machine == "None" ? "0" : machine},
         {"S", visit.OpenPosition},
         {"I", visit.Purchase.LocalItemId},
         {"L", Level()},
         {"V", to_string(VIPSystem::Instance().Level())},
         {"A", to_string(credits)},
         {"B", "0"},
         {"C", UnlockedMachines()},
         {"D", to_string(TotalSpins())},
         {"R", to_string(credits + columns.value("integer2", std::uint64_t{0}))}});
}

void AnalysisManager::ChannelFailPurchase(const StoreAnalysisData& visit, int discountId) {
    ReportPurchase("ChannelFailPurchase", visit, discountId);
}

// Sends T0E as ChannelSuccessPurchase does, but with the Pre values of CreditsManager for A and V
// in place of the current balance and VIP level, and with the transaction id as T.
void AnalysisManager::TrackEventPayMent(const StoreAnalysisData& visit) {
    const std::string machine = GetCurrentMachineName();
    const CreditsManager& before = CreditsManager::Instance();
    // Built once, so that both services get the same values.
    const Json payment{
        {"U", UserId()},
        {"M", "0"},
        {"F", OneOrZero(machine != "None")},
        {"G", machine},
        {"S", visit.OpenPosition},
        {"I", visit.Purchase.LocalItemId},
        {"T", visit.Purchase.TransactionId},
        {"L", Level()},
        {"V", to_string(before.PreVipPoint())},
        {"A", to_string(before.PreCredits())},
        {"B", "0"},
        {"C", UnlockedMachines()},
        {"D", to_string(TotalSpins())}};
    PolyAnalysisAdapter::Instance().TryTraceDictionary("T0E", payment);
    // AppsFlyer gets the purchase itself and then the event with its details.
    AppsFlyerAdapter::Instance().Purchase(visit.Purchase);
    AppsFlyerAdapter::Instance().SendEvent("T0E", payment);
}

void AnalysisManager::CloseShopWithoutHandle(const StoreAnalysisData& visit, std::int64_t seconds) {
    TrackPolyEvent(
        "T0C1",
        {{"M", "0"}, {"G", GetCurrentMachineName()}, {"S", visit.OpenPosition}, {"T", to_string(seconds)}});
}

// Reports how long the shop stayed open, at most one stage per call and each stage once per user.
// Calls with 10, 20 and 35 seconds send nothing, then PPA, then PPB.
void AnalysisManager::TrackEvent_PPX(std::int64_t seconds) {
    // The longer stage is tested first, since 30 seconds would also satisfy the test for 15.
    if (seconds >= 30 && !IsUploadStage(kIsUpStayShopStageTwo)) {
        ReportMilestone("PPB");
        SetUploadRecordData(kIsUpStayShopStageTwo);
    } else if (seconds >= 15 && !IsUploadStage(kIsUpStayShopStageOne)) {
        ReportMilestone("PPA");
        SetUploadRecordData(kIsUpStayShopStageOne);
    }
}

void AnalysisManager::ShopStaySeconds(const std::string& key) {
    TrackPolyEvent(key);
}

// Call this before the price is added to TotalPayAmount: a total of 0 marks the first payment, and
// the price is added here for the comparison. With 10 already paid, a price of 5 sends nothing and
// a price of 12 sends PB, once. A first payment sends only PA, whatever its size.
void AnalysisManager::ReportPayment(float price) {
    const float total = UserBasicData::Instance().TotalPayAmount;
    // PA needs no saved bit, because the total itself shows whether anything was paid before.
    if (total == 0) {
        ReportMilestone("PA");
    } else if (total + price >= kMuch && !IsUploadStage(kHasPaidMuch)) {
        ReportMilestone("PB");
        SetUploadRecordData(kHasPaidMuch);
    }
}

void AnalysisManager::FirstTimePurchasePrice(
    bool /*isSandBox*/, const std::string& level, const IAPCatalogData& iap) {
    TrackPolyEvent(level);
    // AppsFlyer gets the purchase twice, under the level's own event name and under its standard
    // purchase event. The literal is made a string because the elements of a braced list in such a
    // loop must have one type.
    for (const std::string& event : {level, std::string("af_purchase")})
        AppsFlyerAdapter::Instance().SendPurchase(event, iap);
}

// The strategy and sample ids tie the purchase to the control state at this moment, in the same
// str9 and str10 columns that SendSpin uses.
void AnalysisManager::SuccessReceiveIAP(
    const std::string& productId, std::int64_t credits, int vipPoint, int discountId) {
    const AdrenergicRTPCtrlMgr& control = AdrenergicRTPCtrlMgr::Instance();
    Report(
        "SuccessReceiveIAP",
        {{"str1", productId},
         {"str9", to_string(control.CurStrategyId())},
         {"str10", to_string(control.SampleId())},
         {"integer0", credits},
         {"integer1", vipPoint},
         {"integer4", discountId}});
}

void AnalysisManager::OnWheelOfLuckEnd(std::uint64_t luckyCredits, std::uint64_t totalCredits) {
    Report("WheelOfLuck", {{"integer0", luckyCredits}, {"integer2", totalCredits}});
}

// The price goes into a double column to keep its cents, while ratio and win are whole numbers.
void AnalysisManager::OnDiceGameOver(int diceRatio, std::int64_t winCredits, float price) {
    Report(
        "CrazyDice",
        {{"integer0", diceRatio},
         {"integer1", winCredits},
         {"str6", GetCurrentMachineName()},
         {"double0", price}});
}

void AnalysisManager::TrackRevivePrimaryWindowOpen(std::uint64_t number) {
    Report("RevivePrimaryWindowOpen", {{"double0", number}});
}

void AnalysisManager::TrackReviveSecondaryWindowOpen(std::uint64_t number) {
    Report("ReviveSecondaryWindowOpen", {{"double0", number}});
}
