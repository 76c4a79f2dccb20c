/*
 * Holds the growing prizes of the new jackpots by machine name and works out what they pay for a
 * bet. Init builds a pool for each row of the table, Tick lets the pools grow, and RefreshReward
 * pays a won prize into the spin's result and starts its pool again. Lookups of new pools go
 * through GetBonusPool, so a machine without any gives null or 0. A machine's kind follows from
 * two name lists in the settings; where neither has the name, some methods turn to JackpotManager.
 */
#include "core/features/JackpotManagerNew.h"

#include "config/MapSettingConfig.h"
#include "core/features/JackpotManager.h"
#include "core/spin/CoreMachine.h"
#include "userdata/UserDeviceLocalData.h"
#include "utility/RandomUtility.h"
#include "utility/StringUtility.h"

#include <ranges>

namespace {

// Up to, not including, the end of the range.
std::int64_t Roll(const std::vector<std::int64_t>& range) {
    // Both ends are narrowed to int, so the ranges in the table have to fit into one, and a range
    // needs at least one element.
    return RandomUtility::RandomRangeWithoutRandomGenerator(
        static_cast<int>(range.front()), static_cast<int>(range.back()));
}

} // namespace

JackpotBonusPoolNew::JackpotBonusPoolNew(const JackpotNewData& config)
    : _config(config), _type(config.JackpotType) {
    ResetPool();
    _counter.StartCounter(_config.CounterTimer, -1);
}

// Nothing changes until the counter reports that its time is up; then the fraction is redrawn and
// the prize grows by one step. A prize can fall back to its start without having been won.
void JackpotBonusPoolNew::Tick(float seconds) {
    if (!_counter.Counter(seconds))
        return;
    _randomAddition = RandomUtility::SharedGenerator().NextFloat();
    _jackpotReward += Roll(_config.Addition);
    // A step may overshoot: with a target of 1000, a prize of 990 that grows by 25 is reset as
    // well.
    if (_jackpotReward >= _targetReward)
        ResetPool();
}

void JackpotBonusPoolNew::ResetPool() {
    _jackpotReward = _config.PoolInit;
    _targetReward = Roll(_config.Max);
}

std::uint64_t JackpotBonusPoolNew::GetReward(std::uint64_t bet) const {
    // Whole base bets count: with a base of 100 a bet of 250 counts twice, and one of 50 still
    // once. A base of 0 gives 0 and avoids the division.
    const std::uint64_t factor = BasicBet() == 0 ? 0 : std::max<std::uint64_t>(bet / BasicBet(), 1);
    return factor * static_cast<std::uint64_t>(_jackpotReward) +
        static_cast<std::uint64_t>(_randomAddition * static_cast<float>(factor));
}

bool JackpotBonusPoolNew::CanTrigJackpot(std::uint64_t bet) const {
    return bet >= BasicBet();
}

void JackpotManagerNew::Init() {
    const MapSettingConfig& settings = MapSettingConfig::Instance();
    _singleJackpotMachine = settings.GetSingleJackpotMachines();
    _fourJackpotMachine = settings.GetFourJackpotMachines();
    // A second call must not add the same rows again. If the sheet is missing, the machines keep
    // their type but have no pools.
    _jackpotBonusPools.clear();
    const auto sheet = AssetManager::Instance().LoadExcelAsset<JackpotNewSheet>(
        GameConfig::SubDir, GameConfig::ExcelName, "JackpotNew");
    if (!sheet)
        return;
    for (const JackpotNewData& row : sheet->DataArray)
        _jackpotBonusPools[row.MachineName].emplace_back(row);
}

void JackpotManagerNew::Tick(float seconds) {
    for (auto& [machine, pools] : _jackpotBonusPools) {
        for (JackpotBonusPoolNew& pool : pools)
            pool.Tick(seconds);
    }
}

bool JackpotManagerNew::RefreshReward(CoreSpinResult& result) {
    const std::string& machine = result.Machine().Name();
    if (!result.IsJackpotWin || result.JackpotPoolType == JackpotPoolType::None ||
        GetJackpotTypeByMachine(machine) == JackpotType::None)
        return false;
    JackpotBonusPoolNew* pool = GetBonusPool(machine, result.JackpotPoolType);
    if (!pool)
        return false;
    // The prize has to be read before the reset, which puts it back to PoolInit.
    result.RefreshJackpotWinAmount(pool->GetReward(result.BetAmount));
    pool->ResetPool();
    return true;
}

JackpotType JackpotManagerNew::GetJackpotTypeByMachine(const std::string& name) const {
    if (std::ranges::count(_singleJackpotMachine, name))
        return JackpotType::Single;
    return std::ranges::count(_fourJackpotMachine, name) ? JackpotType::FourJackpot : JackpotType::None;
}

JackpotType JackpotManagerNew::GetJackpotTypeByAll(const std::string& name) const {
    const JackpotType type = GetJackpotTypeByMachine(name);
    return type == JackpotType::None ? JackpotManager::GetJackpotType(name) : type;
}

bool JackpotManagerNew::IsOldJackpot(const std::string& name) const {
    return GetJackpotTypeByMachine(name) == JackpotType::None &&
        JackpotManager::GetJackpotType(name) != JackpotType::None;
}

JackpotBonusPoolNew* JackpotManagerNew::GetBonusPool(const std::string& name, JackpotPoolType jackpot) {
    // A lookup with operator[] would leave an empty entry behind, and front() here and min() below
    // need at least one pool.
    const auto pools = _jackpotBonusPools.find(name);
    if (pools == _jackpotBonusPools.end())
        return nullptr;
    if (jackpot == JackpotPoolType::None)
        return &pools->second.front();
    const auto pool = std::ranges::find(pools->second, jackpot, &JackpotBonusPoolNew::Type);
    return pool == pools->second.end() ? nullptr : &*pool;
}

JackpotPoolType JackpotManagerNew::GetMachineMaxRewardJackpotPoolType(const std::string& name) const {
    const auto pools = _jackpotBonusPools.find(name);
    // The types are ordered from the largest jackpot down, so the smallest value stands for the
    // largest prize.
    return pools == _jackpotBonusPools.end()
        ? JackpotPoolType::None
        : std::ranges::min(pools->second | std::views::transform(&JackpotBonusPoolNew::Type));
}

std::uint64_t
JackpotManagerNew::GetReward(const std::string& name, JackpotPoolType jackpot, std::uint64_t bet) {
    const JackpotBonusPoolNew* pool = GetBonusPool(name, jackpot);
    return pool ? pool->GetReward(bet) : 0;
}

std::uint64_t JackpotManagerNew::GetReward(const std::string& name, JackpotPoolType jackpot) {
    return GetReward(name, jackpot, UserDeviceLocalData::Instance().BetNumber);
}

std::uint64_t
JackpotManagerNew::GetShownReward(const std::string& name, JackpotPoolType jackpot, std::uint64_t bet) {
    // For None, GetBonusPool would take the first row of the table, which need not be the largest,
    // so the type is looked up first. The old pools are sorted by type, and begin() is the
    // largest.
    if (!IsOldJackpot(name))
        return GetReward(
            name, jackpot == JackpotPoolType::None ? GetMachineMaxRewardJackpotPoolType(name) : jackpot, bet);
    const JackpotManager::Pools& pools = JackpotManager::Instance().GetJackpotPools(name);
    const auto pool = jackpot == JackpotPoolType::None ? pools.begin() : pools.find(jackpot);
    return pool == pools.end() ? 0 : pool->second.AdjustBonus(JackpotManager::GetJackpotType(name), bet);
}

std::uint64_t JackpotManagerNew::GetBasicBet(const std::string& name) {
    if (IsOldJackpot(name))
        return JackpotBonusPool::BasicBet(JackpotManager::GetJackpotType(name));
    const JackpotBonusPoolNew* pool = GetBonusPool(name, GetMachineMaxRewardJackpotPoolType(name));
    return pool ? pool->BasicBet() : 0;
}

std::string JackpotManagerNew::GetRewardDigitalString(const std::string& name, JackpotPoolType jackpot) {
    return StringUtility::ConvertDigitalULongToString(GetReward(name, jackpot));
}

bool JackpotManagerNew::CanTrigJackPot(const std::string& name, JackpotPoolType jackpot) {
    const JackpotBonusPoolNew* pool = GetBonusPool(name, jackpot);
    return pool && pool->CanTrigJackpot(UserDeviceLocalData::Instance().BetNumber);
}
