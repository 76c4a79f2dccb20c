/*
 * Puts a share of each win that counts aside and lets the player collect it level by level.
 * OpenActivity loads the table, chooses which rounds count and hooks PostSpin to booked rounds;
 * PostSpin adds to the prize until a level is full, and Collect pays it out so that counting can
 * go on. The state is in the player's record, where CashBackLevel is the number of wins in the
 * run; the level is worked out from it and the table.
 */
#include "activities/cashback/rules/CashBackActivity.h"

#include "assets/ActivityAssetManager.h"
#include "config/ActivityConfig.h"
#include "config/MachineUnlockSettingConfig.h"
#include "core/spin/CoreMachine.h"
#include "engine/core/World.h"
#include "events/StoreEvents.h"
#include "framework/NetworkTimeHelper.h"
#include "framework/TovrelEventManager.h"
#include "lobby/rules/MachineUnlockManager.h"
#include "missions/rules/MissionFactory.h"
#include "store/rules/PurchaseGrants.h"
#include "store/rules/StoreManager.h"
#include "userdata/CreditsManager.h"
#include "userdata/IAPData.h"
#include "userdata/SaveOnce.h"
#include "userdata/UserBasicData.h"
#include "utility/StringParsing.h"

#include <cmath>

namespace {

constexpr const char* kRun = "CashBackRun"; // token of a purchase: when the run began for the player

UserBasicData& Player() {
    return UserBasicData::Instance();
}

} // namespace

bool CashBackActivity::OpenActivity() {
    _levels = ActivityAssetManager::Instance().LoadAssetFromAssetBundle<CashBackActivitySheet>(
        ActivityData.BundleName, std::string(ActivitiesConfig::ExcelName) + "_CashBackActivity");
    // GetRow and ProductId need at least one row, so without one the event doesn't open, and
    // nothing has been hooked up yet.
    if (!_levels || _levels->DataArray.empty())
        return false;
    _countSmallGame = ActivityData.ActivityValue == kBonusGames;
    if (_countSmallGame) {
        for (const int id : StringUtility::ParseToArray<int>(ActivityData.Param))
            _appointMachine.push_back(MachineUnlockSettingConfig::Instance().GetMachineNameById(id));
    } else {
        // _appointMachine stays empty in this case, so CountsIn is true for every machine and the
        // lists to unlock and lock are empty.
        _countHandler = MissionFactory::CreateCountHandler(ActivityData.ActivityValue, ActivityData.Param);
    }
    if (IsFirstOpen())
        FreshData(); // before anybody hears of the event: a new run isn't reported
    spinFollowers.bookRound.Add(this, &CashBackActivity::PostSpin);
    StoreManager::Instance().NotePurchaseEvent.Add(this, &CashBackActivity::NotePurchase);
    engine::Status& status = engine::World::Current().status;
    status.Add(this, "cashBack", [] { return UnCollectPrize(); });
    status.Add(this, "cashBackWins", [] { return Player().CashBackLevel.Get(); });
    status.Add(this, "hasCashBackTicket", [] { return IsPayed(); });
    MachineUnlockManager& unlocks = MachineUnlockManager::Instance();
    unlocks.PrepareToUnlockMachines(_appointMachine, MachineUnlockReason::CashBackActivity);
    unlocks.UnlockMachines(_appointMachine, MachineUnlockReason::CashBackActivity);
    ActivityBase::OpenActivity();
    TovrelEventManager::instance().Raise(DealDataChangeEvent());
    return true;
}

void CashBackActivity::CloseActivity() {
    ActivityBase::CloseActivity();
    MachineUnlockManager& unlocks = MachineUnlockManager::Instance();
    unlocks.PrepareToLockMachines(_appointMachine, MachineUnlockReason::CashBackActivity);
    unlocks.LockMachines(_appointMachine, MachineUnlockReason::CashBackActivity);
    TovrelEventManager::instance().Raise(DealDataChangeEvent());
}

bool CashBackActivity::IsFirstOpen() const {
    // FreshData stores the present time, so this turns false for the rest of the run: with a start
    // of 1000 and a first opening at 1200, 1200 < 1000 fails at the next one.
    return Player().CashBackStartTimeStamp < static_cast<std::uint64_t>(ActivityData.StartDate);
}

void CashBackActivity::FreshData() {
    Player().CashBackStartTimeStamp = NetworkTimeHelper::Instance().GetNowTimeStamp();
    Player().CashBackUnCollectPrize = 0;
    Player().CashBackLevel = 0;
    Player().CashBackIsPayed = false;
    Player().Save();
}

bool CashBackActivity::CountsIn(const std::string& machine) const {
    return _appointMachine.empty() || std::ranges::count(_appointMachine, machine) > 0;
}

bool CashBackActivity::CouldCollect() const {
    // Counting stops when the wins exactly fill a level and its prize is still there. With Counts
    // of 3 and 5, 3 wins and a prize give false; once Collect has set the prize to 0 it is true
    // again.
    return UnCollectPrize() == 0 || Player().CashBackLevel != SumCount(GetLevel());
}

int CashBackActivity::GetDisplayLevel() const {
    return GetLevel() + CouldCollect();
}

float CashBackActivity::GetProgress() const {
    // With Counts of 3 and 5, 5 wins are level 1 and 2 of the next 5: 0.4.
    const int level = GetLevel();
    return static_cast<float>(Player().CashBackLevel - SumCount(level)) /
        static_cast<float>(GetRow(level + 1).Count);
}

std::uint64_t CashBackActivity::UnCollectPrize() {
    return Player().CashBackUnCollectPrize;
}

void CashBackActivity::Collect() {
    const SaveOnce once;
    const std::uint64_t prize = UnCollectPrize();
    Player().CashBackUnCollectPrize = 0;
    CreditsManager::Instance().AddCredits(prize, CreditsChangeSource::CashBackActivity);
}

bool CashBackActivity::IsPayed() {
    return Player().CashBackIsPayed;
}

void CashBackActivity::Pay() const {
    if (!IsPayed())
        StoreManager::Instance().InitiatePurchase(ProductId());
}

// It counts only in the run in which it was bought, whenever the payment comes.
void CashBackActivity::PurchaseSuccess(const IAPData& purchase) {
    const std::uint64_t run = Player().CashBackStartTimeStamp;
    // A ticket bought in run 1200 and paid for in run 5000 has no effect; a purchase without the
    // token is taken as one of this run.
    if (FindNumber(purchase, kRun).value_or(run) == run)
        Player().CashBackIsPayed = true;
}

void CashBackActivity::NotePurchase(IAPData& purchase) {
    if (purchase.LocalItemId == ProductId())
        purchase.tokens[kRun] = std::to_string(Player().CashBackStartTimeStamp);
}

int CashBackActivity::GetLevel() const {
    int level = 0;
    // Counts of 3 and 5 give level 1 at 7 wins and level 2 at 8. GetRow repeats the last row for
    // higher levels, so its Count must be above 0 for the sum to pass the wins and end the loop.
    while (SumCount(level + 1) <= Player().CashBackLevel)
        ++level;
    return level;
}

// Wins from the start of the run to a level.
int CashBackActivity::SumCount(int level) const {
    int sum = 0;
    for (int i = 1; i <= level; ++i)
        sum += GetRow(i).Count;
    return sum;
}

const CashBackActivityData& CashBackActivity::GetRow(int level) const {
    // Levels start at 1 and rows at 0. With two rows, level 7 gives the second one.
    const int last = static_cast<int>(_levels->DataArray.size());
    return _levels->DataArray[static_cast<std::size_t>(std::clamp(level, 1, last) - 1)];
}

// Saved with the round.
void CashBackActivity::PostSpin(const BookedRound& round) {
    const bool counts = _countSmallGame
        ? CountsIn(round.machine) && !round.result.TriggedSmallGame.empty()
        : _countHandler && _countHandler->ShouldCountMission({round.machine, round.bet, round.type});
    if (!counts || round.win == 0 || !CouldCollect())
        return;
    // GetBonus is read before the win is counted, so the win that fills level 1 still has the
    // share of level 1.
    Player().CashBackUnCollectPrize = UnCollectPrize() + CashBackOf(round.win, GetBonus());
    ++*Player().CashBackLevel;
}

std::uint64_t CashBackOf(std::uint64_t win, float share) {
    // 10 * 0.25 = 2.5 gives 2, and 30 * 0.25 = 7.5 gives 8. A float holds whole numbers exactly up
    // to 16,777,216; larger wins may be rounded before the product.
    return static_cast<std::uint64_t>(std::nearbyint(static_cast<float>(win) * share));
}
