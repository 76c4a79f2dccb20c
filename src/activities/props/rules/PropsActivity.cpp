#include "activities/props/rules/PropsActivity.h"

#include "activities/props/rules/UserDataText.h"
#include "activities/rules/ActivityManager.h"
#include "cards/rules/CardSeasonActivity.h"
#include "config/IAPCatalogConfig.h"
#include "config/NumericalInflationController.h"
#include "core/spin/CoreMachine.h"
#include "core/spin/PlayedMachine.h"
#include "engine/core/World.h"
#include "events/CreditsEvents.h"
#include "framework/NetworkTimeHelper.h"
#include "framework/TovrelEventManager.h"
#include "progress/rules/RewardsManager.h"
#include "progress/rules/UserLevelSystem.h"
#include "store/rules/PurchaseGrants.h"
#include "store/rules/SaveBuyItem.h"
#include "store/rules/StoreManager.h"
#include "userdata/CreditsManager.h"
#include "userdata/IAPData.h"
#include "userdata/SaveOnce.h"
#include "userdata/UserBasicData.h"
#include "utility/Decimal.h"
#include "utility/NumberText.h"
#include "utility/TimeUtility.h"

#include <numeric>

namespace {

constexpr std::int64_t kDay = 86'400; // seconds

// Until the first dice of a run the bar moves with every fourth spin, so that it is full with the twelfth.
constexpr int kTutorialPermill = 339, kTutorialSpins = 3;

// Tokens of a purchase.
constexpr const char *kCredits = "PropCredits", *kDice = "PropDice", *kReward = "PropReward";

std::uint64_t Now() {
    return NetworkTimeHelper::Instance().GetNowTimeStamp();
}

constexpr bool PropsUserData::*kPurchased[] = { // by PropType
    &PropsUserData::PurchasedPropA,
    &PropsUserData::PurchasedPropB,
    &PropsUserData::PurchasedPropC};

template <class List>
auto Of(const List& list, PropType type) {
    const auto index = static_cast<std::size_t>(type);
    return index < list.size() ? list[index] : typename List::value_type();
}

// By the letter behind the name that the titles of an event's props have in common.
std::optional<PropType> FindPropType(const std::string& title, const std::string& propTitle) {
    for (const PropType type : {PropType::BoardProp, PropType::SuperDice, PropType::Booster}) {
        if (title.find(propTitle + static_cast<char>('A' + static_cast<int>(type))) != std::string::npos)
            return type;
    }
    return std::nullopt;
}

void AddProp(PropsUserData& record, PropType type, std::uint64_t amount) {
    if (amount == 0) // nobody knows any more what the player was shown
        return;
    const auto seconds = static_cast<std::uint16_t>(std::min<std::uint64_t>(amount, 65'535));
    switch (type) {
    case PropType::Booster:
        record.UnUsedPropAs.push_back(seconds);
        break;
    case PropType::SuperDice:
        record.PropBValue += amount;
        break;
    case PropType::BoardProp:
        record.UnUsedPropCs.push_back(seconds);
        break;
    }
}

} // namespace

// --- the run

bool PropsActivity::OpenActivity() {
    spinFollowers.bookRound.Add(this, &PropsActivity::OnBookRound);
    StoreManager::Instance().NotePurchaseEvent.Add(
        this, [this](IAPData& purchase) { NotePurchase(purchase); });
    engine::Status& status = engine::World::Current().status;
    status.Add(this, _traits.dice, [this] { return _record.DiceNum; });
    status.Add(this, "bar", [this] { return _record.DiceProgressPermill; });
    status.Add(this, "boardLevel", [this] { return _record.Level; });
    status.Add(this, "sprint", [this] {
        return std::to_string(GetTodayMission().id) + ":" +
            std::string(engine::NameOf(static_cast<SprintState>(_record.MissionState))) + ":" +
            std::to_string(_record.MissionValue) + "/" + std::to_string(GetTodayMission().target);
    });
    status.Add(this, "props", [this] {
        const auto left = [](std::uint64_t end) { return TimeUtility::CountdownOfDateFromNowOn(end); };
        const auto sum = [](const auto& seconds) {
            return std::accumulate(seconds.begin(), seconds.end(), 0);
        };
        return std::vector<std::string>{// seconds that run, and that wait
                                        "Booster:" + std::to_string(left(_record.PropAValue)) + "+" +
                                            std::to_string(sum(_record.UnUsedPropAs)),
                                        "Super:" + std::to_string(_record.PropBValue),
                                        "Board:" + std::to_string(left(_record.PropCValue)) + "+" +
                                            std::to_string(sum(_record.UnUsedPropCs))};
    });
    if (!IsFirstOpen()) { // a new run begins with a new record
        RefreshPropTickers();
        const SaveOnce once;
        RefreshMissionState({});
        SaveUserData();
    }
    RefreshMissionTicker();
    return ActivityBase::OpenActivity();
}

// It saves nothing: every change was saved, and the player's data may be another's by now.
void PropsActivity::CloseActivity() {
    for (int* ticker : {&_boostTickerIndex, &_boardPropTickerIndex, &_missionTickerIndex})
        TickPool::Instance().UnRegisterTicker(std::exchange(*ticker, TickPool::kNoTicker));
    ActivityBase::CloseActivity();
    OnClosed();
}

bool PropsActivity::IsFirstOpen() const {
    return std::cmp_less(StartTimeStamp(), ActivityData.StartDate);
}

void PropsActivity::SaveUserData() {
    if (_record.FinalPrize == 0)
        ResetInflation();
    if (IsBarFull() && _record.DiceNum < kMaxDice)
        _record.DiceProgressPermill = 0;
    StoreUserData();
    UserBasicData::Instance().Save();
    onActivityUserDataChange.Raise();
}

void PropsActivity::KeepForNextRun(const PropsUserData& old, PropsUserData& record) {
    record.UnUsedPropAs = old.UnUsedPropAs;
    record.UnUsedPropCs = old.UnUsedPropCs;
    record.PropBValue = old.PropBValue;
    record.DiceNum = old.DiceNum;
}

bool PropsActivity::OverLeastUserLevel() const {
    const int least = NumberText::Read<int>(ActivityData.ActivityValue).value_or(0);
    return UserLevelSystem::Instance().Level() >= least;
}

bool PropsActivity::IsLastDay() const {
    return NetworkTimeHelper::Instance().GetNowTimeStampLong() >= ActivityData.EndDate - kDay;
}

void PropsActivity::AddDice(int count) {
    _record.DiceNum += static_cast<std::uint32_t>(count);
    SaveUserData();
}

// --- prizes

void PropsActivity::ResetInflation() {
    _record.InflationIndex = static_cast<std::uint8_t>(
        std::max(0, Config().GetInflationIndex(UserLevelSystem::Instance().Level())));
    _record.FinalPrize = Config().GetUltimatePrizeByLevel(_record.Level, _record.InflationIndex);
}

std::uint64_t PropsActivity::ShareOfFinalPrize(double share) const {
    return (Decimal(_record.FinalPrize) * Decimal::FromDouble(share)).Truncate();
}

std::uint64_t PropsActivity::GetLevelPrize(int level) const {
    return ShareOfFinalPrize(GetLevelShare(level));
}

void PropsActivity::PayCredits(std::uint64_t credits, CreditsChangeSource source) {
    if (credits == 0)
        return;
    CreditsManager::Instance().AddCredits(credits, source);
    TovrelEventManager::instance().Raise(CreditsChangeEvent{0, CreditsChangeSource::None});
}

void PropsActivity::PayReward(int id) {
    if (auto* season = ActivityManager::Opened<CardSeasonActivity>())
        season->SetGetCardWays(GetCardWays::OtherActivities, ActivityData.BundleName);
    RewardsManager::Instance().AddRewardById(id, /*storeHistory=*/false, /*merge=*/true);
}

void PropsActivity::PayLevel(int level, std::uint64_t credits) {
    PayCredits(credits, _traits.passLevel);
    PayReward(Config().GetLevelCardReward(level).id);
}

void PropsActivity::PayCycle(std::uint64_t credits) {
    PayCredits(credits, _traits.passCycle);
    PayReward(Config().GetUltimateCardReward().id);
}

// --- spins

void PropsActivity::OnBookRound(const BookedRound& round) {
    if (!OverLeastUserLevel())
        return;
    if (_spinTimes < 1 || round.betIndex != _lastBetId) {
        _lastBetId = round.betIndex;
        if (_record.NeedTutorial) {
            _spinTimes = kTutorialSpins;
            _addProgressPermill = kTutorialPermill;
            return; // this one only begins the count
        }
        _spinTimes = Config().GetProgressPermillByWeight();
        _addProgressPermill = Config().GetProgressPermillByBetAmount(
            round.bet, Config().GetBetAmountByFinalPrize(_record.Level, _record.FinalPrize));
    }
    if (--_spinTimes <= 0)
        AddDiceProgress(_addProgressPermill);
}

void PropsActivity::AddDiceProgress(int permill) {
    if (IsBarFull())
        return;
    const int added = IsDuringBooster() ? 2 * permill : permill;
    const int before = _record.DiceProgressPermill, after = std::min(before + added, kFullBar);
    OnBarMoved(added, _spinTimes);
    DiceProgress progress{
        .addDice = after == kFullBar,
        .oldDiceNum = _record.DiceNum,
        .hasPercentChanged = before / 10 != after / 10};
    _record.DiceProgressPermill = static_cast<std::uint16_t>(after);
    if (progress.addDice) {
        const auto more = static_cast<std::uint32_t>(Config().add_dice_count);
        if (_record.DiceNum < kMaxDice)
            _record.DiceNum = std::min(_record.DiceNum + more, kMaxDice);
        OnBarFilled(_record.DiceNum - progress.oldDiceNum);
    }
    progress.curDiceNum = _record.DiceNum;
    onAddDiceRewardProgress.Raise(progress);
    SaveUserData(); // which empties a full bar, unless there are too many dice
}

// --- the day's mission

int PropsActivity::GetOpenDays() const {
    const std::int64_t seconds = NetworkTimeHelper::Instance().GetNowTimeStampLong() - ActivityData.StartDate;
    return static_cast<int>(seconds / kDay);
}

const PropsConfig::Mission& PropsActivity::GetTodayMission() const {
    return Config().GetMissionDataByDay(GetOpenDays());
}

std::uint64_t PropsActivity::GetTodayMissionCredits() const {
    return static_cast<std::uint64_t>(
        GetTodayMission().proportion_to_fp * static_cast<double>(_record.FinalPrize));
}

std::uint64_t PropsActivity::GetCurrentMissionEndTimeStamp() const {
    return static_cast<std::uint64_t>(ActivityData.StartDate + GetTodayMission().end_day * kDay);
}

// Missions of one type on two days in a row share progress and state. Whoever has missed a day begins the
// next mission at 0, unless he still has a prize to collect.
void PropsActivity::RefreshMissionState(const MissionCounts& gained) {
    const int today = GetOpenDays();
    const PropsConfig::Mission& mission = Config().GetMissionDataByDay(today);
    const auto setState = [&](SprintState state) {
        _record.MissionState = static_cast<std::uint8_t>(state);
        onMissionStateChange.Raise();
    };
    auto& days = *UserBasicData::Instance().SprintDays;
    int& lastDay = days.try_emplace(static_cast<int>(ActivityData.Type), today).first->second;
    const bool hasMissedDay = std::exchange(lastDay, today) < std::min(today - 1, mission.start_day);
    const bool isAnew = hasMissedDay && _record.MissionState != static_cast<int>(SprintState::Complete);
    if (const auto type = static_cast<std::uint8_t>(mission.type); type != _record.MissionType || isAnew) {
        _record.MissionType = type;
        _record.MissionValue = 0;
        setState(SprintState::Running);
    }
    const std::size_t index = static_cast<std::size_t>(_record.MissionType) - 1;
    if (index < gained.size() && OverLeastUserLevel())
        _record.MissionValue += static_cast<std::uint32_t>(gained[index]);
    if (_record.MissionState == static_cast<int>(SprintState::Running) && mission.type > 0 &&
        std::cmp_greater_equal(_record.MissionValue, mission.target)) {
        setState(SprintState::Complete);
        OnMissionComplete(mission.type);
    }
}

void PropsActivity::GetMissionReward() {
    const SaveOnce once;
    RefreshMissionState({}); // the next day may have begun
    if (_record.MissionState != static_cast<int>(SprintState::Complete))
        return SaveUserData();
    const PropsConfig::Mission& mission = GetTodayMission();
    const std::uint64_t credits = GetTodayMissionCredits();
    std::vector<RewardNode> rewards;
    for (const int id : mission.rewards) {
        for (RewardNode& reward : RewardsManager::Instance().GetRewardsById(id))
            rewards.push_back(std::move(reward));
    }
    if (credits > 0)
        rewards.emplace_back().SetAsCreditsReward(credits);
    _record.MissionState = static_cast<std::uint8_t>(SprintState::Collected);
    PayCredits(credits, _traits.passMission);
    for (const int id : mission.rewards)
        PayReward(id);
    SaveUserData();
    onMissionStateChange.Raise();
    onMissionPaid.Raise(rewards);
}

void PropsActivity::RefreshMissionTicker() {
    TickPool& ticks = TickPool::Instance();
    ticks.UnRegisterTicker(_missionTickerIndex);
    _missionTickerIndex = ticks.RegisterTicker(GetCurrentMissionEndTimeStamp(), [this] {
        _missionTickerIndex = TickPool::kNoTicker;
        const SaveOnce once;
        RefreshMissionState({});
        SaveUserData();
        RefreshMissionTicker();
    });
}

// --- props

bool PropsActivity::IsDuringBooster() const {
    return Now() < _record.PropAValue;
}

bool PropsActivity::IsDuringBoardProp() const {
    return Now() < _record.PropCValue;
}

bool PropsActivity::TryUseBooster() {
    return PlayedMachine::Instance().Core && UseTime(PropType::Booster);
}

bool PropsActivity::TryUseBoardProp() {
    return _isAtBoard && UseTime(PropType::BoardProp);
}

bool PropsActivity::UseTime(PropType type) {
    const bool isBooster = type == PropType::Booster;
    auto& waiting = isBooster ? _record.UnUsedPropAs : _record.UnUsedPropCs;
    std::uint64_t& end = isBooster ? _record.PropAValue : _record.PropCValue;
    if (waiting.empty())
        return false;
    const int seconds = std::accumulate(waiting.begin(), waiting.end(), 0);
    const bool isRunning = Now() < end;
    end = (isRunning ? end : Now()) + static_cast<std::uint64_t>(seconds);
    waiting.clear();
    RefreshPropTickers();
    const SaveOnce once;
    if (!isBooster)
        OnBoardPropChange();
    SaveUserData();
    onPropStateChange.Raise(
        type, isRunning ? PropStateChangeType::Increase : PropStateChangeType::Start, seconds);
    return true;
}

void PropsActivity::RefreshPropTickers() {
    TickPool& ticks = TickPool::Instance();
    const auto restart = [&](int& ticker, std::uint64_t end, PropType type) {
        ticks.UnRegisterTicker(ticker);
        ticker = ticks.RegisterTicker(end, [this, &ticker, type] {
            ticker = TickPool::kNoTicker;
            OnPropEnd(type);
        });
    };
    restart(_boostTickerIndex, _record.PropAValue, PropType::Booster);
    restart(_boardPropTickerIndex, _record.PropCValue, PropType::BoardProp);
}

void PropsActivity::OnPropEnd(PropType type) {
    const SaveOnce once;
    if (type == PropType::BoardProp)
        OnBoardPropChange();
    SaveUserData();
    onPropStateChange.Raise(type, PropStateChangeType::TimeUp, 0);
}

// --- purchases

std::optional<PropStoreItemData> PropsActivity::GetCurrentPropData(PropType type) const {
    const auto* products = Config().GetProductConfigByPayAmount(UserBasicData::Instance().TotalPayAmount);
    if (!products)
        return std::nullopt;
    const IAPCatalogConfig& catalog = IAPCatalogConfig::Instance();
    PropStoreItemData offer{
        .propType = type,
        .iap = catalog.FindIAPItemByID(Of(products->product_id, type)),
        .hasPurchased = _record.*kPurchased[static_cast<std::size_t>(type)],
        .credits = NumericalInflationController::Instance()
                       .InflateCredits(InflatioType::IAP, products->add_credits)
                       .Truncate(),
        .dices = products->add_dice * (IsLastDay() ? 2 : 1),
        .propReward = Of(products->prop_reward, type)};
    offer.priceStr = StringUtility::GetPriceTextByProductIap(offer.iap);
    if (!offer.hasPurchased) {
        offer.oldPriceStr = std::move(offer.priceStr);
        offer.iap = catalog.FindIAPItemByID(Of(products->product_id_first, type));
        offer.priceStr = StringUtility::GetPriceTextByProductIap(offer.iap);
    }
    return offer;
}

int PropsActivity::GetPurchasePropRewardByType(PropType type) const {
    const auto* products = Config().GetProductConfigByPayAmount(UserBasicData::Instance().TotalPayAmount);
    return products ? Of(products->prop_reward, type) : 0;
}

void PropsActivity::NotePurchase(IAPData& purchase) const {
    const IAPCatalogData* row = IAPCatalogConfig::Instance().FindIAPItemByID(purchase.LocalItemId);
    const auto type = row ? FindPropType(row->Title, _traits.propTitle) : std::nullopt;
    const auto offer = type ? GetCurrentPropData(*type) : std::nullopt;
    if (!offer)
        return;
    purchase.tokens[kCredits] = std::to_string(offer->credits);
    purchase.tokens[kDice] = std::to_string(offer->dices);
    purchase.tokens[kReward] = std::to_string(offer->propReward);
}

GrantedPurchase PropsActivity::PayProp(
    PropsUserData& record, const Traits& traits, const IAPCatalogData& row, const IAPData& purchase) {
    const std::uint64_t credits = FindNumber(purchase, kCredits).value_or(CreditsSoldFor(row.Price));
    record.DiceNum += static_cast<std::uint32_t>(FindNumber(purchase, kDice).value_or(0));
    if (const auto type = FindPropType(row.Title, traits.propTitle)) {
        record.*kPurchased[static_cast<std::size_t>(*type)] = true;
        AddProp(record, *type, FindNumber(purchase, kReward).value_or(0));
    }
    SaveBuyItem::PayCredits(row, credits, /*withoutPromotion=*/0, traits.store);
    return {credits};
}

GrantedPurchase PropsActivity::HandleBuySuccess(const IAPCatalogData& row, const IAPData& purchase) {
    IAPData shown = purchase;
    if (!FindNumber(shown, kReward)) // the device's record of the purchase was lost
        NotePurchase(shown);
    const GrantedPurchase granted = PayProp(_record, _traits, row, shown);
    if (const auto type = FindPropType(row.Title, _traits.propTitle)) {
        const int dice = static_cast<int>(FindNumber(shown, kDice).value_or(0));
        onPropBuySuccess.Raise(*type, static_cast<int>(FindNumber(shown, kReward).value_or(0)), dice);
        TryUseBooster();
        TryUseBoardProp();
        OnPropBought(*type, dice);
    }
    SaveUserData();
    return granted;
}

// --- for testers

std::string PropsActivity::TestCounters() const {
    return UserDataText(27)
        .Add("BoostTickerIndex", _boostTickerIndex)
        .Add("RemoveSnakesTickerIndex", _boardPropTickerIndex)
        .Add("StartTime", StartTimeStamp())
        .Add("SpinTimes", _spinTimes)
        .Add("LastSpinId", _lastBetId)
        .Add("AddProgressPermill", _addProgressPermill)
        .Text();
}
