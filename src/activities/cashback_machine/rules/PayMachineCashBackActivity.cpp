/*
 * Keeps the player's buffs as an ordered map from share to end time in UserBasicData, and derives
 * from it which share counts now and when the last one ends. OpenActivity loads the table and
 * hooks into purchases and spins. NotePurchase writes the terms of a buff into the purchase, and
 * PurchaseSuccess later reads them from there, so it needs no open activity. PostSpin adds to the
 * uncollected prize, and Tick makes that collectable when it removes a buff that has ended, until
 * CollectPrize pays it out.
 */
#include "activities/cashback_machine/rules/PayMachineCashBackActivity.h"

#include "activities/cashback/rules/CashBackActivity.h"
#include "assets/ActivityAssetManager.h"
#include "config/ActivityConfig.h"
#include "config/MachineUnlockSettingConfig.h"
#include "core/spin/CoreMachine.h"
#include "engine/core/World.h"
#include "events/CreditsEvents.h"
#include "events/StoreEvents.h"
#include "framework/NetworkTimeHelper.h"
#include "framework/TovrelEventManager.h"
#include "lobby/rules/MachineUnlockManager.h"
#include "store/rules/PurchaseGrants.h"
#include "store/rules/StoreManager.h"
#include "userdata/CreditsManager.h"
#include "userdata/IAPData.h"
#include "userdata/SaveOnce.h"
#include "userdata/UserBasicData.h"
#include "utility/NumberText.h"

namespace {

// Beside the buffs, by their shares, the player's record has one entry of no share, which ends with the
// event: what they have earned by then can still be collected in the last moment.
constexpr float kBuffThreshold = 0.00001f;

// Tokens of a purchase.
constexpr const char *kShare = "CashBackShare", *kMinutes = "CashBackMinutes", *kEnd = "CashBackEnd";

UserBasicData& Player() {
    return UserBasicData::Instance();
}

std::uint64_t Now() {
    return NetworkTimeHelper::Instance().GetNowTimeStamp();
}

// The end second itself counts as ended, in step with IsBuffActive, which asks for Now() <
// EndTime().
bool HasEnded(const std::pair<const float, std::uint64_t>& buff) {
    return buff.second <= Now();
}

} // namespace

bool PayMachineCashBackActivity::OpenActivity() {
    _buffs = ActivityAssetManager::Instance().LoadAssetFromAssetBundle<CashbackOpenMachineActivitySheet>(
        ActivityData.BundleName, std::string(ActivitiesConfig::ExcelName) + "_CashbackOpenMachineActivity");
    _machine = MachineUnlockSettingConfig::Instance().GetMachineNameById(MachineId());
    // Leaves before anything is hooked up: Buffs() and NotePurchase use _buffs without a check,
    // and PostSpin compares with _machine.
    if (!_buffs || _buffs->DataArray.empty() || _machine.empty())
        return false;
    // Nobody knows any more whether a buff has run out since it was earned.
    _couldCollect = !IsFirstOpen() && UnCollectPrize() > 0;
    StoreManager::Instance().NotePurchaseEvent.Add(
        this, [this](IAPData& purchase) { NotePurchase(purchase); });
    spinFollowers.bookRound.Add(this, [this](const BookedRound& round) { PostSpin(round); });
    engine::Status& status = engine::World::Current().status;
    status.Add(this, "machineCashBack", [this] { return UnCollectPrize(); });
    status.Add(this, "machineCashBackBuffs", [] { // with their ends
        std::vector<std::string> buffs;
        for (const auto& [share, end] : *Player().PayMachineCashBackBuff)
            buffs.push_back(NumberText::Write(share) + " " + std::to_string(end));
        return buffs;
    });
    return ActivityBase::OpenActivity();
}

bool PayMachineCashBackActivity::IsFirstOpen() const {
    // The stamp tells when this player's run began. One from an earlier event lies before
    // StartDate, so the event counts as new until FreshData sets the stamp to now.
    return Player().PayMachineCashBackStartTimeStamp < static_cast<std::uint64_t>(ActivityData.StartDate);
}

void PayMachineCashBackActivity::FreshData() {
    Player().PayMachineCashBackUnCollectPrize = 0;
    Player().PayMachineCashBackStartTimeStamp = Now();
    Player().PayMachineCashBackLastBonus = 0;
    // Replaces the whole map, so buffs left from an earlier event go as well.
    Player().PayMachineCashBackBuff = {{0.0f, static_cast<std::uint64_t>(ActivityData.EndDate)}};
    Player().Save();
}

void PayMachineCashBackActivity::Tick(float /*seconds*/) {
    // Removing an entry is itself the signal, so each end is noticed once. The flag then stays
    // until CollectPrize; it is not part of the player's record, which is why OpenActivity works
    // it out again.
    if (std::erase_if(*Player().PayMachineCashBackBuff, HasEnded) > 0)
        _couldCollect = true;
}

int PayMachineCashBackActivity::MachineId() const {
    return NumberText::Read<int>(ActivityData.Param).value_or(-1);
}

bool PayMachineCashBackActivity::IsMachineShown() const {
    return MachineUnlockManager::Instance().CheckMachineShouldShow(_machine);
}

bool PayMachineCashBackActivity::IsBuffActive() const {
    return Now() < EndTime();
}

float PayMachineCashBackActivity::Bonus() const {
    float highest = 0;
    // Shares do not add up, the highest one counts. Ended buffs are passed over here because they
    // stay in the map until the next Tick.
    for (const auto& buff : *Player().PayMachineCashBackBuff) {
        if (!HasEnded(buff))
            highest = std::max(highest, buff.first);
    }
    return highest;
}

float PayMachineCashBackActivity::LastBonus() const {
    return Player().PayMachineCashBackLastBonus;
}

std::uint64_t PayMachineCashBackActivity::EndTime() const {
    // Starting from StartDate gives a time in the past when there is no buff. The entry of no
    // share must be left out, or the end of the event would pass for a running buff.
    auto end = static_cast<std::uint64_t>(ActivityData.StartDate);
    for (const auto& [share, buffEnd] : *Player().PayMachineCashBackBuff) {
        if (share >= kBuffThreshold)
            end = std::max(end, buffEnd);
    }
    return end;
}

std::uint64_t PayMachineCashBackActivity::UnCollectPrize() const {
    return Player().PayMachineCashBackUnCollectPrize;
}

void PayMachineCashBackActivity::CollectPrize() {
    // Read before the record is set to zero, as it is paid out afterwards. Clearing the flag means
    // that what a running buff earns from now on waits for the next buff to end.
    const std::uint64_t prize = UnCollectPrize();
    {
        const SaveOnce once;
        Player().PayMachineCashBackUnCollectPrize = 0;
        _couldCollect = false;
        CreditsManager::Instance().AddCredits(prize, CreditsChangeSource::CashBackActivity);
    }
    TovrelEventManager::instance().Raise(CollectingCoinsEffectEvent{-1});
}

void PayMachineCashBackActivity::NotePurchase(IAPData& purchase) const {
    const auto isSold = [&](const auto& buff) { return std::to_string(buff.ID) == purchase.LocalItemId; };
    const auto buff = std::ranges::find_if(Buffs(), isSold);
    // A purchase that leaves here gets no tokens, and GetBoughtBuff then finds no buff in it.
    if (buff == Buffs().end() || !IsMachineShown())
        return;
    purchase.tokens[kShare] = NumberText::Write(buff->Buff);
    purchase.tokens[kMinutes] = std::to_string(buff->Time);
    purchase.tokens[kEnd] = std::to_string(ActivityData.EndDate);
}

std::optional<PayMachineCashBackActivity::Buff>
PayMachineCashBackActivity::GetBoughtBuff(const IAPData& purchase) {
    // A missing end counts as 0 and so as over. This check must come first: the three tokens are
    // written together, so an end that is there vouches for the other two, which are read without
    // a check.
    if (FindNumber(purchase, kEnd).value_or(0) <= Now())
        return std::nullopt;
    return Buff{NumberText::Read<float>(purchase.tokens.at(kShare)).value(), *FindNumber(purchase, kMinutes)};
}

void PayMachineCashBackActivity::PurchaseSuccess(const BuySuccessEvent& event) {
    const std::optional<Buff> bought = GetBoughtBuff(*event.Purchase);
    if (!bought)
        return;
    const std::uint64_t now = Now(), seconds = bought->Minutes * 60;
    auto& buffs = *Player().PayMachineCashBackBuff;
    std::uint64_t start = now;
    // Makes room in the line. Say now is 1000, a share of 0.3 runs to 1300 and 0.1 to 1600, and
    // 0.2 is bought for 10 minutes. The higher one moves the start to 1300, the lower one is put
    // off by 600 to 2200, and the new one ends at 1900. So 0.1 keeps its 300 seconds after the
    // others.
    for (auto& [share, end] : buffs) {
        if (share > bought->Share)
            start = std::max(start, end);
        else if (share >= kBuffThreshold && share < bought->Share && end > now)
            end += seconds;
    }
    std::uint64_t& end = buffs[bought->Share];
    // The same share bought again while it runs or waits is only made longer. A new entry starts
    // out as 0 and takes the start found above.
    end = (end > now ? end : start) + seconds;
    // The map is sorted by share, so its last entry is the highest, which may be another than the
    // one just bought.
    Player().PayMachineCashBackLastBonus = buffs.rbegin()->first;
    Player().Save();
}

// Only what the last spin has won, not the whole round: bonus games pay enough by themselves.
void PayMachineCashBackActivity::PostSpin(const BookedRound& round) const {
    // Wins elsewhere bring nothing. The share is the one that runs when the round is booked, and 0
    // without a buff.
    if (round.machine != _machine)
        return;
    *Player().PayMachineCashBackUnCollectPrize += CashBackOf(round.result.WinAmount, Bonus());
}
