#include "userdata/UserBasicData.h"

#include "config/PiggyInfoConfig.h"
#include "config/UserLevelConfig.h"
#include "core/spin/CoreConfig.h"
#include "events/CreditsEvents.h"
#include "framework/NetworkTimeHelper.h"
#include "framework/TovrelEventManager.h"
#include "userdata/CreditsManager.h"
#include "userdata/SavedValues.h"
#include "userdata/UserDataFileController.h"
#include "userdata/UserDeviceLocalData.h"
#include "userdata/UserMachineData.h"
#include "utility/RTPEncrypter.h"
#include "utility/TimeUtility.h"

#include <algorithm>
#include <limits>

void to_json(engine::Json& json, const LevelData& level) {
    json = {level.Level, level.LevelPoint};
}

void from_json(const engine::Json& json, LevelData& level) {
    level = {json.at(0), json.at(1)};
}

void to_json(engine::Json& json, const JackpotData& data) {
    json = {{"CurrentBonus", data.CurrentBonus}, {"NextBonus", data.NextBonus}};
}

void from_json(const engine::Json& json, JackpotData& data) {
    data = {json.value("CurrentBonus", 0), json.value("NextBonus", 0)};
}

void to_json(engine::Json& json, const RTPData& data) {
    json = {{"Bet", data.Bet}, {"Win", data.Win}, {"SpinTimes", data.SpinTimes}, {"PreRTP", data.PreRTP}};
}

void from_json(const engine::Json& json, RTPData& data) {
    data = {
        ReadChecked<std::uint64_t>(json.at("Bet")),
        ReadChecked<std::uint64_t>(json.at("Win")),
        json.at("SpinTimes"),
        json.at("PreRTP")};
}

namespace {

constexpr CreditsChangeSource kSourcesInRounds[] = {
    CreditsChangeSource::Win, CreditsChangeSource::LevelUpBonus, CreditsChangeSource::Card_Album};

int Today() { // 0: Sunday
    const std::chrono::weekday day(DayOf(NetworkTimeHelper::Instance().GetNowTime()));
    return static_cast<int>(day.c_encoding());
}

} // namespace

UserBasicData::UserBasicData()
    : UserDataBase(Name),
      _credits(*this, "Credits", [] { return CoreConfig::Instance().MiscConfig().InitCredits; }) {
    Open();
    IsNewPlayer = !HasDataFile;
    TransferTotalPayAmount();
}

std::string UserBasicData::GetFileName() const {
    return UserDataFileController::GetUserDataFileName(Name);
}

std::string UserBasicData::PartnerFileName() const {
    return UserDataFileController::GetUserDataFileName(UserMachineData::Name);
}

void UserBasicData::Save() {
    if (!IsInRound) {
        _paidMachine = "";
        SaveTogether(*this, UserMachineData::Instance());
        return;
    }
    const std::uint64_t credits = _credits;
    const LevelData level = _userLevel;
    const int vipPoint = _vipPoint;
    const std::int64_t lucky = LuckyCount;
    const bool isBuffValid = DoubleSpecialWinBuffValid;
    TakeBackRound();
    SaveWithoutPartner(); // the machine's seed stays that of the round
    _credits = credits;
    SetUserLevelData(level, /*save=*/false);
    _vipPoint = vipPoint;
    LuckyCount = lucky;
    DoubleSpecialWinBuffValid = isBuffValid;
}

bool UserBasicData::SaveForFirstLoad() {
    return SaveTogetherForFirstLoad(*this, UserMachineData::Instance());
}

// Its levels will be reached again, and pay again. So will the special win that was paid twice.
void UserBasicData::TakeBackRound() {
    DoubleSpecialWinBuffValid = DoubleSpecialWinBuffValid || _round.hasUsedDoubleSpecialWinBuff;
    _credits = _credits - static_cast<std::uint64_t>(_round.credits);
    const int before = static_cast<int>(_round.levelBefore.Level);
    for (int level = before + 1; level <= static_cast<int>(_userLevel->Level); ++level) {
        const LevelConfigData row = UserLevelConfig::Instance().GetLevelDataByLevel(level);
        *_vipPoint -= static_cast<int>(row.LevelUpBonusVIPPoints);
        LuckyCount = std::max<std::int64_t>(LuckyCount - row.LevelUpBonusLTLucky, 0);
    }
    SetUserLevelData(_round.levelBefore, /*save=*/false);
}

void UserBasicData::BeginRound() {
    IsInRound = false;
    Save();
    IsInRound = true;
    _round = {.levelBefore = _userLevel};
}

void UserBasicData::EndRound() {
    IsInRound = false;
    Save();
}

void UserBasicData::SetCollectedCreditsPaid(const std::string& machine, std::uint64_t credits) {
    if (!IsInRound)
        return; // all is saved together
    _round.credits -= static_cast<std::int64_t>(credits);
    _paidMachine = machine;
}

std::string UserBasicData::TakePaidMachine() {
    return std::exchange(*_paidMachine, "");
}

// When levels have come to need other amounts of experience, players stay as far on the way to the next one
// as they were.
void UserBasicData::OnLoad() {
    IsInRound = false;
    std::erase_if(*MailInforList, [](const MailInfor& mail) { return !mail.IsKept(); });
    const int next = static_cast<int>(_userLevel->Level) + 1;
    const std::int64_t needed = UserLevelConfig::Instance().GetLevelDataByLevel(next).RequiredXP;
    const bool hasTable = needed < std::numeric_limits<std::int64_t>::max();
    if (hasTable && _userLevelProgress != LevelProgress())
        _userLevel->LevelPoint = static_cast<float>(needed) * _userLevelProgress;
}

float UserBasicData::LevelProgress() const {
    const int level = static_cast<int>(_userLevel->Level);
    return UserLevelConfig::Instance().GetLevelProgress(level, _userLevel->LevelPoint, /*isOriginal=*/false);
}

int UserBasicData::FirstPiggyBankCoins() {
    const PiggyInfoData* first = PiggyInfoConfig::Instance().FindPiggyInfoDataWithPayTimes(1);
    return first ? first->InitCredit : 0;
}

// Older versions had other tags for it, and the oldest of them a list of grants.
std::int64_t UserBasicData::FirstLuckyCount() {
    const auto oldest = TakeObsolete<std::vector<std::pair<int, std::int64_t>>>("SplitLongLucky");
    const auto newer = TakeObsolete<std::int64_t>("NewLongLucky"),
               older = TakeObsolete<std::int64_t>("LongLucky");
    if (oldest) {
        std::int64_t sum = 0;
        for (const auto& [kind, amount] : *oldest)
            sum += amount;
        return sum;
    }
    const int first = CoreConfig::Instance().LuckyConfig().FistStartGameBonusLongLucky;
    return newer.value_or(std::max<std::int64_t>(older.value_or(first), 0));
}

// Older versions had one set of pools for all machines, which goes on in M9.
std::map<std::string, std::vector<JackpotData>> UserBasicData::FirstJackpots() {
    std::vector<JackpotData> pools;
    for (const char* tag :
         {"jackpot_single",
          "jackpot_Immense",
          "jackpot_colossal",
          "jackpot_mega",
          "jackpot_huge",
          "jackpot_big"})
        pools.push_back(TakeObsolete<JackpotData>(tag).value_or(JackpotData()));
    return {{"M9", pools}};
}

// Older versions kept it on the device.
void UserBasicData::TransferTotalPayAmount() {
    UserDeviceLocalData& device = UserDeviceLocalData::Instance();
    const float paid = device.TakeTotalPayAmount();
    if (paid <= 0)
        return;
    TotalPayAmount = TotalPayAmount + paid;
    device.Save();
}

std::map<std::uint64_t, int> UserBasicData::TakeBetCollectNumDictM6() {
    return TakeObsolete<std::map<std::uint64_t, int>>("betCollectNumDictM6")
        .value_or(std::map<std::uint64_t, int>());
}

void UserBasicData::CountGift() {
    ++*GiftCount;
    TovrelEventManager::instance().Raise(GiftEvent());
}

void UserBasicData::AddCredits(std::uint64_t amount, CreditsChangeSource source, bool save) {
    if (std::ranges::count(kSourcesInRounds, source) == 0)
        CountGift();
    if (IsInRound && (source == CreditsChangeSource::Win || source == CreditsChangeSource::LevelUpBonus))
        _round.credits += static_cast<std::int64_t>(amount);
    SetCredits(_credits + amount, save);
}

void UserBasicData::SubtractCredits(std::uint64_t amount, CreditsChangeSource source, bool save) {
    if (IsInRound && source == CreditsChangeSource::Spin)
        _round.credits -= static_cast<std::int64_t>(amount);
    SetCredits(_credits - amount, save);
}

void UserBasicData::SetCredits(std::uint64_t amount, bool save) {
    _credits = amount;
    if (save)
        Save();
}

void UserBasicData::SetUserLevelData(const LevelData& level, bool save) {
    _userLevel = level;
    _userLevelProgress = LevelProgress();
    if (save)
        Save();
}

void UserBasicData::SetVIPPoint(int points, bool save) {
    _vipPoint = points;
    if (save)
        Save();
}

void UserBasicData::SetSuperVIPExpireDate(DateTime date) {
    if (_superVIPExpireDate.Get() + std::chrono::minutes(10) >= date)
        return;
    _superVIPExpireDate = date;
    Save();
}

void UserBasicData::SetJackpotData(
    JackpotPoolType type, const JackpotData& data, bool save, const std::string& machine) {
    std::vector<JackpotData>& pools = (*Jackpots)[machine];
    pools.resize(static_cast<std::size_t>(JackpotPoolType::Max));
    pools[static_cast<std::size_t>(type)] = data;
    if (save)
        Save();
}

int UserBasicData::PayCountPerDay() const {
    return DayOf(LastPayTime) == DayOf(NetworkTimeHelper::Instance().GetNowTime()) ? _payCountPerDay : 0;
}

void UserBasicData::RecordPayAmount(float amount, bool save) {
    const DateTime now = NetworkTimeHelper::Instance().GetNowTime();
    *TotalPayAmount += amount;
    *HistoryMaxPaid = std::max<float>(HistoryMaxPaid, amount);
    _payCountPerDay = PayCountPerDay() + 1;
    (*PayRecords)[now] += amount; // two may come in one moment
    *LastPayTime = now;
    if (save)
        Save();
}

void UserBasicData::SetInfosWhenPurchase(int itemId, std::uint64_t credits, std::int64_t lucky) {
    LastPurchaseItemID = itemId;
    CreditsWhenLastPurchase = credits;
    LuckyWhenLastPurchase = static_cast<std::uint64_t>(lucky);
    _luckyAddPeriodProgress = 1;
}

void UserBasicData::UpdateSpinDays() {
    const DateTime now = NetworkTimeHelper::Instance().GetNowTime();
    if (DayOf(LastSpinDate) == DayOf(now))
        return;
    LastSpinDate = now;
    ++*SpinDays;
}

std::optional<DoubleSpecialWinBuffState> UserBasicData::GetDoubleSpecialWinBuff() const {
    const int today = Today();
    const auto end = DoubleSpecialWinBuff->find(today);
    if (end == DoubleSpecialWinBuff->end() || NetworkTimeHelper::Instance().GetNowTimeStamp() >= end->second)
        return std::nullopt;
    return DoubleSpecialWinBuffState{today, DoubleSpecialWinBuffValid, end->second};
}

void UserBasicData::SetDoubleSpecialWinBuff(const std::optional<DoubleSpecialWinBuffState>& buff) {
    if (buff) {
        (*DoubleSpecialWinBuff)[buff->DayOfWeek] = buff->EndTime;
        DoubleSpecialWinBuffValid = buff->Valid;
    } else if (DoubleSpecialWinBuff->erase(Today()) > 0) {
        DoubleSpecialWinBuffValid = false;
    }
}

void UserBasicData::UseDoubleSpecialWinBuff() {
    DoubleSpecialWinBuffValid = false;
    _round.hasUsedDoubleSpecialWinBuff = true;
}

WinningBoostBuff UserBasicData::GetWinningBoostBuff() const {
    return {WinningBoostBuffRatio, WinningBoostBuffEndTimeStamp, WinningBoostBuffRewardCredits};
}

void UserBasicData::SetWinningBoostBuff(const WinningBoostBuff& buff) {
    WinningBoostBuffRatio = buff.returnRatio;
    // An event that has no end, 0, limits nothing.
    WinningBoostBuffEndTimeStamp = std::min(buff.endTimeStamp, WinningBoostEndTimeStamp - 1);
    WinningBoostBuffRewardCredits = buff.rewardCredits;
}

std::string UserBasicData::ServerToken() const {
    return _serverToken->empty() ? "" : RTPEncrypter::DecryptDataString(_serverToken.Get());
}

void UserBasicData::SetServerToken(const std::string& token) {
    _serverToken = RTPEncrypter::EncryptDataString(token);
}
