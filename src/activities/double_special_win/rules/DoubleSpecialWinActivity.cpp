#include "activities/double_special_win/rules/DoubleSpecialWinActivity.h"

#include "activities/rules/ActivityManager.h"
#include "assets/ActivityAssetManager.h"
#include "config/ActivityConfig.h"
#include "core/features/AdrenergicRTPCtrlMgr.h"
#include "core/features/RTPCtrlManager.h"
#include "engine/core/World.h"
#include "events/StoreEvents.h"
#include "framework/NetworkTimeHelper.h"
#include "framework/StartOfDayCountDown.h"
#include "store/rules/PurchaseGrants.h"
#include "store/rules/StoreManager.h"
#include "userdata/CreditsManager.h"
#include "userdata/IAPData.h"
#include "userdata/UserBasicData.h"
#include "utility/NumberText.h"
#include "utility/TimeUtility.h"

#include <cmath>

namespace {

// Tokens of a purchase that the player has begun while the buff was for sale: the end of the event, and the
// factor of that day.
constexpr const char *kEnd = "DoubleSpecialWinEnd", *kLuckyFactor = "DoubleSpecialWinLucky";

UserBasicData& Player() {
    return UserBasicData::Instance();
}

int Today() { // 0: Sunday
    const std::chrono::weekday day(DayOf(NetworkTimeHelper::Instance().GetNowTime()));
    return static_cast<int>(day.c_encoding());
}

// The flag belongs to all days together: an old one that went later would take today's along.
void RefreshBuffs() {
    const std::uint64_t now = NetworkTimeHelper::Instance().GetNowTimeStamp();
    if (std::erase_if(*Player().DoubleSpecialWinBuff, [now](const auto& buff) { return now >= buff.second; }))
        Player().DoubleSpecialWinBuffValid = false;
}

// Of the factor only whole multiples count: 1.5 changes nothing, 3 brings the luck twice more.
void ShiftLucky(const IAPCatalogData& iap, const IAPData& purchase, float factor) {
    const std::int64_t reward =
        RTPCtrlManager::CaculateLongLuckyByReward(GetShownCredits(iap, purchase), iap);
    const std::int64_t shift = reward * static_cast<std::int64_t>(std::abs(1 - factor));
    if (factor > 1) {
        RTPCtrlManager::Instance().AddLucky(shift, /*save=*/false);
        AdrenergicRTPCtrlMgr::Instance().TriggerPostPayStrategy(shift);
    } else {
        RTPCtrlManager::Instance().ReduceLucky(shift, /*save=*/false);
    }
}

} // namespace

bool DoubleSpecialWinActivity::OpenActivity() {
    _sheet = ActivityAssetManager::Instance().LoadAssetFromAssetBundle<DoubleSpecialWinSheet>(
        ActivityData.BundleName, std::string(ActivitiesConfig::ExcelName) + "_DoubleSpecialWin");
    if (!_sheet)
        return false;
    StoreManager::Instance().NotePurchaseEvent.Add(
        this, [this](IAPData& purchase) { NotePurchase(purchase); });
    engine::World::Current().status.Add(
        this, "doubleSpecialWin", [this] { return std::string(engine::NameOf(GetBuffState())); });
    StartOfDayCountDown::Instance().onStartOfDay.Add(this, &DoubleSpecialWinActivity::FreshData);
    return ActivityBase::OpenActivity();
}

void DoubleSpecialWinActivity::FreshData() {
    RefreshBuffs();
    Player().Save();
    OnBuffStateChange.Raise();
}

bool DoubleSpecialWinActivity::ShouldPopActiveWindow() const {
    return GetBuffState() == DoubleSpecialWinBuff::CanAdd && ActivityBase::ShouldPopActiveWindow();
}

const DoubleSpecialWinData* DoubleSpecialWinActivity::GetTodayData() const {
    const auto today = std::ranges::find(_sheet->DataArray, Today(), &DoubleSpecialWinData::DayOfWeek);
    return today == _sheet->DataArray.end() ? nullptr : &*today;
}

DoubleSpecialWinBuff DoubleSpecialWinActivity::GetBuffState() const {
    if (!GetTodayData())
        return DoubleSpecialWinBuff::NoActivity;
    const auto buff = Player().GetDoubleSpecialWinBuff();
    return !buff      ? DoubleSpecialWinBuff::CanAdd
        : buff->Valid ? DoubleSpecialWinBuff::Valid
                      : DoubleSpecialWinBuff::Used;
}

std::uint64_t DoubleSpecialWinActivity::EndOfToday() {
    const auto today = DayOf(NetworkTimeHelper::Instance().GetNowTime());
    return TimeUtility::ConvertDateToTimeStamp(today + std::chrono::days(1)) - 1;
}

void DoubleSpecialWinActivity::NotePurchase(IAPData& purchase) const {
    if (GetBuffState() != DoubleSpecialWinBuff::CanAdd)
        return;
    purchase.tokens[kEnd] = std::to_string(ActivityData.EndDate);
    purchase.tokens[kLuckyFactor] = NumberText::Write(GetTodayData()->LuckyFactor);
}

void DoubleSpecialWinActivity::OnBuySuccess(const BuySuccessEvent& event) {
    auto* open = ActivityManager::Opened<DoubleSpecialWinActivity>();
    const DoubleSpecialWinData* today = open ? open->GetTodayData() : nullptr;
    const IAPData& purchase = *event.Purchase;
    const bool wasShown =
        NetworkTimeHelper::Instance().GetNowTimeStamp() < FindNumber(purchase, kEnd).value_or(0);
    if ((!wasShown && !today) || Player().GetDoubleSpecialWinBuff())
        return;
    RefreshBuffs();
    Player().SetDoubleSpecialWinBuff(DoubleSpecialWinBuffState{Today(), /*Valid=*/true, EndOfToday()});
    ShiftLucky(
        *event.IAP,
        purchase,
        wasShown ? NumberText::Read<float>(purchase.tokens.at(kLuckyFactor)).value_or(1)
                 : today->LuckyFactor);
    Player().Save();
    if (open) {
        open->OnAddBuff.Raise();
        open->OnBuffStateChange.Raise();
    }
}

bool DoubleSpecialWinActivity::TryUseBuff(std::uint64_t win) {
    const auto buff = Player().GetDoubleSpecialWinBuff();
    if (!buff || !buff->Valid)
        return false;
    Player().UseDoubleSpecialWinBuff();
    CreditsManager::Instance().AddCredits(win, CreditsChangeSource::Win, /*save=*/false);
    OnBuffStateChange.Raise();
    return true;
}
