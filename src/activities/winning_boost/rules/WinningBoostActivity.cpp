/*
 * Turns store purchases into a buff, lets the buff earn credits with each booked round, and mails
 * these when it is over. NotePurchase writes the terms into the purchase, OnBuySuccess reads them
 * back and AddNewBuff starts or prolongs the buff; PostSpin then adds to it until
 * MailRewardsOfLastActivity pays and empties it. The state lies in UserBasicData, which is why the
 * static methods also work without an open event. WinningBoostCalculateInTheEnd tells the two
 * modes apart nearly everywhere, and InitBuffHandler sets it from the event's value. The mail of
 * an old run must therefore go out before that flag is set anew.
 */
#include "activities/winning_boost/rules/WinningBoostActivity.h"

#include "activities/rules/ActivityManager.h"
#include "assets/ActivityAssetManager.h"
#include "config/ActivityConfig.h"
#include "config/IAPCatalogConfig.h"
#include "config/LocalizationConfig.h"
#include "core/spin/CoreMachine.h"
#include "engine/core/Log.h"
#include "engine/core/World.h"
#include "events/StoreEvents.h"
#include "framework/NetworkTimeHelper.h"
#include "lobby/rules/MachineUnlockManager.h"
#include "sdk/analytics/AnalysisManager.h"
#include "social/rules/MailFactory.h"
#include "social/rules/MailInfoManager.h"
#include "store/rules/DiscountManager.h"
#include "store/rules/PurchaseGrants.h"
#include "store/rules/StoreManager.h"
#include "userdata/BuffStates.h"
#include "userdata/IAPData.h"
#include "userdata/SaveOnce.h"
#include "userdata/UserBasicData.h"
#include "utility/Decimal.h"
#include "utility/NumberText.h"
#include "utility/StringParsing.h"
#include "utility/TimeUtility.h"

#include <cmath>

namespace {

using enum WinningBoostActivityState;

// Stands in when the event's value has a second part that isn't a number.
constexpr std::uint64_t kUnreadableLimit = 666; // credits

// Tokens of a purchase that brings a buff: the beginning of the run, and what the player was shown.
constexpr const char *kRun = "WinningBoostRun", *kRatio = "WinningBoostRatio", *kTime = "WinningBoostTime";

UserBasicData& Player() {
    return UserBasicData::Instance();
}

std::uint64_t Now() {
    return NetworkTimeHelper::Instance().GetNowTimeStamp();
}

// Changes to the buff go through here, so that an open event's listeners hear of each. With no
// event open, the record alone changes.
void SetBuff(const WinningBoostBuff& buff) {
    Player().SetWinningBoostBuff(buff);
    if (auto* open = ActivityManager::Opened<WinningBoostActivity>())
        open->OnWinningBoostBuffStateChange.Raise();
}

// Merges a purchase into the player's buff: the times add up and the larger ratio holds for all of
// it. A boost of 0.1 with 300 seconds left, joined by 0.2 for 1,800 seconds, becomes 0.2 for 2,100
// seconds.
void AddNewBuff(float ratio, std::uint64_t seconds) {
    const SaveOnce once;
    // A buff that has run out is paid and emptied first. Otherwise the new seconds would be added
    // to an end that has already passed.
    if (WinningBoostActivity::IsBuffOver())
        WinningBoostActivity::CollectRewards();
    WinningBoostBuff buff = Player().GetWinningBoostBuff();
    if (!buff.IsValid())
        buff.endTimeStamp = Now() + seconds;
    else if (!Player().WinningBoostCalculateInTheEnd)
        buff.endTimeStamp += seconds;
    buff.returnRatio = std::max(buff.returnRatio, ratio);
    SetBuff(buff);
}

// Reads what stands before the first semicolon, or the whole value if there is none: "2;5000" is a
// match. Anything but 1 or 2 logs a warning and counts as a boost.
WinningBoostActivityState ReadState(const std::string& value) {
    const int state = NumberText::Read<int>(value.substr(0, value.find(';'))).value_or(0);
    if (state == static_cast<int>(TopWinMatch))
        return TopWinMatch;
    if (state != static_cast<int>(WinningBoost))
        engine::LogWarning("ActivityValue Config is WRONG!! ", value);
    return WinningBoost;
}

} // namespace

bool WinningBoostActivity::OpenActivity() {
    _sheet = ActivityAssetManager::Instance().LoadAssetFromAssetBundle<WinningBoostSheet>(
        ActivityData.BundleName, std::string(ActivitiesConfig::ExcelName) + "_WinningBoost");
    // Datas() and MachineName() rely on a table with at least one row. Leaving here, before the
    // listeners are added, means that a failed opening has none of them.
    if (!_sheet || _sheet->DataArray.empty())
        return false;
    StoreManager::Instance().NotePurchaseEvent.Add(
        this, [this](IAPData& purchase) { NotePurchase(purchase); });
    spinFollowers.bookRound.Add(this, &WinningBoostActivity::PostSpin);
    engine::World::Current().status.Add(
        this, "winningBoost", [] { return Player().GetWinningBoostBuff().rewardCredits; });
    // On a first opening this is left to FreshData, which has to mail the old run's credits while
    // the records still show that run's mode.
    if (!IsFirstOpen())
        InitBuffHandler();
    return ActivityBase::OpenActivity();
}

// A run is known by its two dates. If either differs from the records, a new run has begun, even
// when the event has merely been prolonged.
bool WinningBoostActivity::IsFirstOpen() const {
    return Player().WinningBoostStartTimeStamp != static_cast<std::uint64_t>(ActivityData.StartDate) ||
        Player().WinningBoostEndTimeStamp != static_cast<std::uint64_t>(ActivityData.EndDate);
}

void WinningBoostActivity::FreshData() {
    const SaveOnce once;
    // Must come before InitBuffHandler, since the text of the mail depends on the mode of the run
    // that has ended.
    MailRewardsOfLastActivity();
    Player().WinningBoostStartTimeStamp = static_cast<std::uint64_t>(ActivityData.StartDate);
    // InitBuffHandler reads this end for a match, so it has to be stored by then.
    Player().WinningBoostEndTimeStamp = static_cast<std::uint64_t>(ActivityData.EndDate);
    // The cap belongs to the run, not to a single buff, so the sum counted against it starts again
    // here.
    Player().WinningBoostBuffCollectedReward = 0;
    InitBuffHandler();
}

void WinningBoostActivity::InitBuffHandler() {
    const bool isMatch = ReadState(ActivityData.ActivityValue) == TopWinMatch;
    Player().WinningBoostCalculateInTheEnd = isMatch;
    // The last second of the run: an event that ends at 1,000 gives 999.
    if (isMatch)
        Player().WinningBoostBuffEndTimeStamp = Player().WinningBoostEndTimeStamp - 1;
}

// The cap of a boost in credits: "1;5000" gives 5,000. With no second part it is 0, and a boost
// then earns nothing.
std::uint64_t WinningBoostActivity::GetMaxLimit() const {
    const std::vector<std::string> parts = StringUtility::Split(ActivityData.ActivityValue, ';');
    return parts.size() < 2 ? 0 : NumberText::Read<std::uint64_t>(parts[1]).value_or(kUnreadableLimit);
}

// Compares ids as text, since purchases carry them so. The first matching row counts. The pointer
// leads into the loaded sheet and is good as long as the event holds it.
const WinningBoostData* WinningBoostActivity::GetDataByProductId(const std::string& id) const {
    const auto row = std::ranges::find(
        Datas(), id, [](const WinningBoostData& data) { return std::to_string(data.ProductID); });
    return row == Datas().end() ? nullptr : &*row;
}

bool WinningBoostActivity::CanActivityWork() const {
    return MachineName().empty() || MachineUnlockManager::Instance().CheckMachineShouldShow(MachineName());
}

bool WinningBoostActivity::CanUseBuffAt(const std::string& machine) const {
    return MachineName().empty() || MachineName() == machine;
}

// --- purchases

void WinningBoostActivity::NotePurchase(IAPData& purchase) const {
    const WinningBoostData* row = GetDataByProductId(purchase.LocalItemId);
    if (!row || !CanActivityWork())
        return;
    // The three tokens are set together; OnBuySuccess relies on this when it finds the run and
    // then takes the ratio without looking whether it is there.
    purchase.tokens[kRun] = std::to_string(ActivityData.StartDate);
    purchase.tokens[kRatio] = NumberText::Write(row->Buff);
    purchase.tokens[kTime] = std::to_string(row->Time);
}

// Gives the buff for a paid purchase. Discounted ones bring none, nor does a purchase outside the
// run in the records. Tokens of this run go first, so the player gets what was noted even if the
// table has changed since. Without them the open event's table decides, and with no open event
// nothing is given. Times are in minutes: 30 becomes 1,800 seconds.
void WinningBoostActivity::OnBuySuccess(const BuySuccessEvent& event) {
    const IAPData& purchase = *event.Purchase;
    if (DiscountManager::GetDiscountIdOf(purchase) != 0 || !IsNowAmongActivityDuration())
        return;
    if (FindNumber(purchase, kRun) == Player().WinningBoostStartTimeStamp.Get()) {
        const float ratio = NumberText::Read<float>(purchase.tokens.at(kRatio)).value_or(0);
        AddNewBuff(ratio, FindNumber(purchase, kTime).value_or(0) * 60);
        return;
    }
    const auto* open = ActivityManager::Opened<WinningBoostActivity>();
    const WinningBoostData* row = open ? open->GetDataByProductId(event.IAP->ID) : nullptr;
    if (row && open->CanActivityWork())
        AddNewBuff(row->Buff, static_cast<std::uint64_t>(row->Time) * 60);
}

// --- rounds

// In single precision, and halves to even.
void WinningBoostActivity::PostSpin(const BookedRound& round) {
    WinningBoostBuff buff = Player().GetWinningBoostBuff();
    if (!buff.IsValid() || round.win == 0 || !CanUseBuffAt(round.machine) || !CanActivityWork())
        return;
    const auto win = static_cast<float>(round.win), bet = static_cast<float>(round.bet);
    if (Player().WinningBoostCalculateInTheEnd) {
        // A win counts up to the ratio times the bet, and the best one stays. With ratio 50 and
        // bet 100, a win of 8,000 counts 5,000, and a later one of 3,000 changes nothing.
        const Decimal counted = Decimal::FromSingle(std::min(win, buff.returnRatio * bet));
        buff.rewardCredits = std::max(buff.rewardCredits, counted.Truncate());
    } else if (!IsBuffOver()) {
        // A reference into the records: adding to it below counts toward the run's cap. The buff's
        // own credits start anew with each buff, this sum doesn't.
        std::uint64_t& collected = *Player().WinningBoostBuffCollectedReward;
        const auto share = static_cast<std::uint64_t>(std::llrint(buff.returnRatio * win));
        // Were the limit below what is already collected, the unsigned subtraction in the next
        // line would wrap round to a huge number. Taking the larger of the two makes it 0. With a
        // cap of 1,000 and 950 collected, a share of 80 earns 50.
        const std::uint64_t limit = std::max(GetMaxLimit(), collected); // which may have been higher
        const std::uint64_t earned = std::min(share, limit - collected);
        buff.rewardCredits += earned;
        collected += earned;
    }
    SetBuff(buff);
}

// --- the end

bool WinningBoostActivity::IsNowAmongActivityDuration() {
    // The start belongs to the run, the end doesn't.
    return Player().WinningBoostStartTimeStamp <= Now() && Now() < Player().WinningBoostEndTimeStamp;
}

bool WinningBoostActivity::IsBuffOver() {
    const WinningBoostBuff buff = Player().GetWinningBoostBuff();
    // Until the server's time is known no buff counts as over, so a wrong clock on the device
    // can't end one early.
    return buff.IsValid() && NetworkTimeHelper::Instance().IsServerTimeGetted() && Now() >= buff.endTimeStamp;
}

// A boost can always be prolonged. In a match an equal or smaller ratio would add neither time nor
// credits.
bool WinningBoostActivity::CanAddBuff(float ratio) {
    return !Player().WinningBoostCalculateInTheEnd || ratio > Player().GetWinningBoostBuff().returnRatio;
}

void WinningBoostActivity::CollectRewards() {
    if (!Player().WinningBoostCalculateInTheEnd)
        MailRewardsOfLastActivity();
}

// A buff without credits is emptied with no mail; credits are mailed even if their buff is no
// longer valid. A match has a fixed text, a boost takes that of the open event, and if there is
// none the mail keeps its own.
void WinningBoostActivity::MailRewardsOfLastActivity() {
    const WinningBoostBuff buff = Player().GetWinningBoostBuff();
    if (!buff.IsValid() && buff.rewardCredits == 0)
        return;
    const SaveOnce once;
    auto mail = MailFactory::CreateLocalMail(LocalMailType::WinningBoostActivityMail);
    if (mail && buff.rewardCredits > 0) {
        const auto* open = ActivityManager::Opened<WinningBoostActivity>();
        const std::string message = Player().WinningBoostCalculateInTheEnd
            ? LocalizationConfig::Instance().GetValue("TOP_WIN_MATCH")
            : open ? open->ActivityData.Param
                   : "";
        if (!message.empty())
            mail->Message = message;
        mail->Bonus = buff.rewardCredits;
        MailInfoManager::Instance().AddMailInfoIgnoreDuplicate(*mail);
        AnalysisManager::Instance().ReceiveMail("WinningBoost", "Reward");
    }
    // Emptying the buff after the mail keeps a second call from paying the same credits again.
    SetBuff({});
}
