#include "activities/rules/ActivityManager.h"

#include "activities/bingo/rules/NewBingoActivity.h"
#include "activities/cashback/rules/CashBackActivity.h"
#include "activities/cashback_machine/rules/PayMachineCashBackActivity.h"
#include "activities/charge/rules/ChargeActivity.h"
#include "activities/collect_card/rules/CollectCardActivity.h"
#include "activities/double_special_win/rules/DoubleSpecialWinActivity.h"
#include "activities/pay_machine/rules/PayMachineActivity.h"
#include "activities/rules/CoreSettingUpdateActivity.h"
#include "activities/rules/DiscountActivity.h"
#include "activities/rules/DoubleHourBonusActivity.h"
#include "activities/rules/MissionActivity.h"
#include "activities/rules/NewMissionActivity.h"
#include "activities/rules/OpenMachineActivity.h"
#include "activities/rules/PassActivity.h"
#include "activities/rules/PigBankActivity.h"
#include "activities/rules/SystemDiscountActivity.h"
#include "activities/rules/VersionNotificationActivity.h"
#include "activities/snakes/rules/NewSnakeLadderActivity.h"
#include "activities/winning_boost/rules/WinningBoostActivity.h"
#include "assets/ActivityAssetManager.h"
#include "cards/rules/CardSeasonActivity.h"
#include "config/ActivityConfig.h"
#include "engine/core/Enum.h"
#include "engine/core/World.h"
#include "events/AccountEvents.h"
#include "events/SceneEvents.h"
#include "events/StoreEvents.h"
#include "framework/NetworkTimeHelper.h"
#include "framework/TickPool.h"
#include "framework/TovrelEventManager.h"
#include "progress/rules/UserLevelSystem.h"

#include <algorithm>

namespace {

template <class Activity>
std::unique_ptr<ActivityBase> Make(const ActivityData& data) {
    return std::make_unique<Activity>(data);
}

struct ActivityKind {
    std::unique_ptr<ActivityBase> (*Make)(const ActivityData& data);
    // What a purchase brings because of such events, whether one is open or not: payments may come late.
    void (*Grant)(const BuySuccessEvent& purchase) = nullptr;
};

// Events of other types stay closed.
const std::map<ActivityType, ActivityKind> kActivities = {
    {ActivityType::OpenMachine, {Make<OpenMachineActivity>}},
    {ActivityType::DoubleHourBonus, {Make<DoubleHourBonusActivity>}},
    {ActivityType::Discount, {Make<DiscountActivity>}},
    {ActivityType::PigBankDay, {Make<PigBankActivity>}},
    {ActivityType::CollectCard, {Make<CollectCardActivity>, CollectCardActivity::OnBuySuccess}},
    {ActivityType::CardSeason, {Make<CardSeasonActivity>}},
    {ActivityType::Mission, {Make<MissionActivity>}},
    {ActivityType::SystemDiscount, {Make<SystemDiscountActivity>}},
    {ActivityType::VersionNotification, {Make<VersionNotificationActivity>}},
    {ActivityType::CashbackOpenMachine,
     {Make<PayMachineCashBackActivity>, PayMachineCashBackActivity::PurchaseSuccess}},
    {ActivityType::CashBack, {Make<CashBackActivity>}},
    {ActivityType::PayMachine, {Make<PayMachineActivity>, PayMachineActivity::OnBuySuccess}},
    {ActivityType::Charge, {Make<ChargeActivity>}},
    {ActivityType::WinningBoost, {Make<WinningBoostActivity>, WinningBoostActivity::OnBuySuccess}},
    {ActivityType::DoubleSpecialWin,
     {Make<DoubleSpecialWinActivity>, DoubleSpecialWinActivity::OnBuySuccess}},
    {ActivityType::Pass, {Make<PassActivity>}},
    {ActivityType::NewSnakeLadder, {Make<NewSnakeLadderActivity>}},
    {ActivityType::NewBingo, {Make<NewBingoActivity>}},
    {ActivityType::NewMission, {Make<NewMissionActivity>}},
    {ActivityType::CoreSettingUpdate, {Make<CoreSettingUpdateActivity>}},
};

// All but the place of its icon, which is no reason to open it anew.
bool CompareDatasEqual(const ActivityData& data1, const ActivityData& data2) {
    const auto values = [](const ActivityData& data) {
        return std::tie(
            data.ID,
            data.Type,
            data.StartDate,
            data.EndDate,
            data.Prefab,
            data.ActivityValue,
            data.Param,
            data.PopWindow,
            data.Billboard,
            data.CloseWindow,
            data.LevelLimit,
            data.MinVersion,
            data.MaxVersion,
            data.BundleName);
    };
    return values(data1) == values(data2);
}

} // namespace

void ActivityManager::Init() {
    TovrelEventManager::instance().AddListener(this, &ActivityManager::OnEnterMainMapScene);
    TovrelEventManager::instance().AddListener(this, &ActivityManager::OnUserDataLoad);
    TovrelEventManager::instance().AddListener(this, &ActivityManager::OnBuySuccess);
    ActivityAssetManager::Instance().DownloadSettingComplete.Add(
        this, &ActivityManager::TryOpenAllActivities);
    NetworkTimeHelper::Instance().ServerTimeHasGottenEvent.Add(this, &ActivityManager::OnServerTime);
    _assets.Init();
    engine::World::Current().status.Add(this, "events", [this] {
        std::vector<std::string> open;
        for (const auto& [type, activity] : _openedActivities)
            open.emplace_back(engine::NameOf(type));
        return open;
    });
}

void ActivityManager::Tick(float seconds) {
    for (const auto& [type, activity] : _openedActivities)
        activity->Tick(seconds);
}

void ActivityManager::TryOpenAllActivities() {
    const NetworkTimeHelper& time = NetworkTimeHelper::Instance();
    _waitsForTime = !time.IsServerTimeGetted();
    if (_waitsForTime || !ActivityAssetManager::Instance().IsSettingDownloaded())
        return;
    std::vector<ActivityData> due; // the first of each type, in the order of the schedule
    for (const ActivityData& data : ActivityConfig::Instance().GetActivitiesByTime(time.GetNowTimeStamp())) {
        if (CheckActivity(data) && std::ranges::count(due, data.Type, &ActivityData::Type) == 0)
            due.push_back(data);
    }
    _assets.Need(_bundles);
    for (const ActivityData& data : due) {
        const ActivityBase* open = GetOpenedActivity(data.Type);
        if (open && CompareDatasEqual(open->ActivityData, data))
            continue;
        OpenActivity(data);
    }
    for (const auto& [type, kind] : kActivities) {
        if (std::ranges::count(due, type, &ActivityData::Type) == 0)
            CloseActivity(type);
    }
    WaitForNextChange();
}

// The content comes before the level: who reaches that need not wait any more.
bool ActivityManager::CheckActivity(const ActivityData& data) {
    if (!kActivities.contains(data.Type))
        return false;
    if (!data.BundleName.empty()) {
        _bundles.insert(data.BundleName);
        if (!ActivityAssetManager::Instance().LoadActivityAssetBundle(data.BundleName))
            return false;
    }
    return UserLevelSystem::Instance().Level() >= data.LevelLimit;
}

// Those who hear of it find it open already.
void ActivityManager::OpenActivity(const ActivityData& data) {
    CloseActivity(data.Type);
    ActivityBase* activity = (_openedActivities[data.Type] = kActivities.at(data.Type).Make(data)).get();
    if (!activity->OpenActivity())
        _openedActivities.erase(data.Type);
}

ActivityBase* ActivityManager::GetOpenedActivity(ActivityType type) const {
    const auto found = _openedActivities.find(type);
    return found == _openedActivities.end() ? nullptr : found->second.get();
}

bool ActivityManager::IsActivityOpen(int id) const {
    return std::ranges::any_of(
        _openedActivities, [id](const auto& activity) { return activity.second->ActivityData.ID == id; });
}

std::optional<ActivityData> ActivityManager::GetDueActivity(ActivityType type) const {
    const NetworkTimeHelper& time = NetworkTimeHelper::Instance();
    if (!time.IsServerTimeGetted())
        return std::nullopt;
    const auto due = ActivityConfig::Instance().GetActivitiesByTime(time.GetNowTimeStamp());
    const auto found = std::ranges::find(due, type, &ActivityData::Type);
    return found == due.end() ? std::nullopt : std::optional(*found);
}

// Until it is closed there is always a second to go.
std::int64_t ActivityManager::GetActivityLastTime(ActivityType type) const {
    const ActivityBase* activity = GetOpenedActivity(type);
    if (!activity)
        return -1;
    const std::int64_t end = activity->ActivityData.EndDate;
    return end == 0 ? 0
                    : std::max<std::int64_t>(1, end - NetworkTimeHelper::Instance().GetNowTimeStampLong());
}

float ActivityManager::GetCreditsFactor() const {
    const auto* activity = Opened<DiscountActivity>();
    return activity ? activity->GetCreditsFactor() : 1;
}

float ActivityManager::GetHourBonusFactor() const {
    const auto* activity = Opened<DoubleHourBonusActivity>();
    return activity ? activity->GetHourBonusFactor() : 1;
}

bool ActivityManager::IsAllActivitiesAssetsPrepared() const {
    return !NetworkTimeHelper::Instance().IsServerTimeGetted() ||
        AssetPreparedActivitiesCount() == CanOpenedActivitiesCount();
}

int ActivityManager::AssetPreparedActivitiesCount() const {
    return _assets.DownloadedAssetCount() - !ActivityAssetManager::Instance().IsSettingDownloaded();
}

// Those who hear of it find it closed already.
void ActivityManager::CloseActivity(ActivityType type) {
    if (const auto closed = _openedActivities.extract(type))
        closed.mapped()->CloseActivity();
}

// The last second of an event still belongs to it.
void ActivityManager::WaitForNextChange() {
    const std::int64_t now = NetworkTimeHelper::Instance().GetNowTimeStampLong();
    std::int64_t next = std::numeric_limits<std::int64_t>::max();
    for (const ActivityData& data : ActivityConfig::Instance().ActivityDatas()) {
        for (const std::int64_t change : {data.StartDate, data.EndDate}) {
            if (change > now)
                next = std::min(next, change + 1);
        }
    }
    TickPool& ticks = TickPool::Instance();
    ticks.UnRegisterTicker(_tickerIndex);
    _tickerIndex = ticks.RegisterTicker(static_cast<std::uint64_t>(next), [this] {
        _tickerIndex = TickPool::kNoTicker;
        TryOpenAllActivities();
    });
}

// It comes anew whenever the player is back.
void ActivityManager::OnServerTime() {
    if (_waitsForTime)
        TryOpenAllActivities();
}

void ActivityManager::OnUserDataLoad(const UserDataLoadEvent&) {
    for (const auto& [type, kind] : kActivities)
        CloseActivity(type);
    TryOpenAllActivities();
}

void ActivityManager::OnBuySuccess(const BuySuccessEvent& event) {
    for (const auto& [type, kind] : kActivities) {
        if (kind.Grant)
            kind.Grant(event);
    }
}
