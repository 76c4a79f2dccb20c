/*
 * Turns winning spins into jackpot points and the points into the chance of an old jackpot. While
 * a spin is drawn, CheckJackpotWin compares one random number with the chance of each pool;
 * RefreshJackpotWin pays a hit and takes its cost off the points; CheckAddJackpotPoint adds points
 * after a spin. The points are kept in the machine's records, while _deltaPoint, the gain of the
 * last winning round, lives here and begins at 0 with each visit.
 */
#include "core/features/JackpotWinManager.h"

#include "core/features/JackpotManager.h"
#include "core/spin/CoreConfig.h"
#include "core/spin/CoreMachine.h"
#include "utility/RandomUtility.h"

#include <cmath>

namespace {

const JackpotSettingConfig& Settings() {
    return CoreConfig::Instance().JackpotSettingConfig();
}

// What a jackpot costs.
float PointThreshold(JackpotPoolType type) {
    switch (type) {
    case JackpotPoolType::Single:
        return Settings().SingleJackpotPointThreshold;
    case JackpotPoolType::Colossal:
        return Settings().FourJackpotColossalPointThreshold;
    case JackpotPoolType::Mega:
        return Settings().FourJackpotMegaPointThreshold;
    case JackpotPoolType::Huge:
        return Settings().FourJackpotHugePointThreshold;
    case JackpotPoolType::Big:
        return Settings().FourJackpotBigPointThreshold;
    // A cost of 0 means no chance at all in GetJackpotWinRatio.
    case JackpotPoolType::None:
    case JackpotPoolType::Incredible:
    case JackpotPoolType::Max:
        break;
    }
    return 0;
}

} // namespace

void JackpotWinManager::SetCoreMachine(const CoreMachine&) {
    _respinPointSum = _deltaPoint = 0;
    _isContinuing = false;
}

float JackpotWinManager::RoundPoints(const std::string& machine) const {
    return ShouldCheckWinRatio(machine) ? _deltaPoint : 0;
}

void JackpotWinManager::ContinueRound(float points) {
    _deltaPoint = points;
    // Lets the pool check pass until the next spin that is not a respin has been counted.
    _isContinuing = true;
}

void JackpotWinManager::CheckAddJackpotPoint(bool isRespin, WinType winType, const CoreSpinResult& result) {
    // By the root, four times the bet brings only twice the points: a bet of 100 counts 10, one of
    // 400 counts 20.
    const auto root = static_cast<float>(std::sqrt(static_cast<double>(result.BetAmount)));
    const float points = Settings().PointIncreaseFactor * root;
    if (isRespin) {
        _respinPointSum += points;
        return;
    }
    if (winType != WinType::None) {
        // Without a win the points of the respins are dropped below, and _deltaPoint keeps its
        // value from the last win.
        _deltaPoint = points + _respinPointSum;
        result.Machine().Records().JackpotPoint() += _deltaPoint;
    }
    _respinPointSum = 0;
    _isContinuing = false;
}

bool JackpotWinManager::CheckJackpotWin(
    IRandomGenerator& roller, std::string& type, const CoreMachine& machine, const CoreSpinInput& input) {
    const BasicConfig& basic = machine.Config().BasicConfig;
    if (!basic.IsJackpot)
        return false;
    const float number = roller.NextFloat(); // in any case: what is drawn later doesn't depend on the pools
    if (!ShouldCheckWinRatio(machine.Name()))
        return false;
    // The type may be filled although the bet is too low, so callers have to go by the returned
    // value.
    type = CheckJackpotWinType(number, machine);
    return !type.empty() && input.BetAmount >= basic.JackpotMinBet;
}

bool JackpotWinManager::ShouldCheckWinRatio(const std::string& machine) const {
    if (_isContinuing)
        return true;
    // With a StartWinFactor of 0.5 and a NextBonus of 1000, a pool is ripe once it holds more than
    // 500.
    return std::ranges::any_of(JackpotManager::Instance().GetJackpotPools(machine), [](const auto& entry) {
        const JackpotBonusPool& pool = entry.second;
        return Settings().StartWinFactor * static_cast<float>(pool.NextBonus()) <
            static_cast<float>(pool.CurrentBonus());
    });
}

std::string JackpotWinManager::CheckJackpotWinType(float number, const CoreMachine& machine) const {
    const float points = machine.Records().JackpotPoint();
    // All pools share one number, the largest goes first: with chances of 0.01 and 0.04 the second
    // wins from 0.01 up to 0.04, so in 3 percent of the draws.
    for (const auto& [type, pool] : JackpotManager::Instance().GetJackpotPools(machine.Name())) {
        if (number < GetJackpotWinRatio(type, points))
            return std::string(engine::NameOf(type));
    }
    return {};
}

float JackpotWinManager::GetJackpotWinRatio(JackpotPoolType type, float points) const {
    const float threshold = PointThreshold(type);
    // Before the first win of a visit _deltaPoint is 0, and so is the chance, unless ContinueRound
    // has set it. With a factor of 0.01, a gain of 2, 500 points and a cost of 1000 the chance is
    // 0.01.
    return points <= 0 || threshold == 0 ? 0
                                         : Settings().WinCalculateFactor * _deltaPoint * points / threshold;
}

int JackpotWinManager::GetJackpotPayoutData(
    const std::string& type,
    const PayoutConfig& payouts,
    const MachineConfig& config,
    const CoreSpinInput& input) const {
    if (type.empty() || !config.BasicConfig.IsJackpot || input.BetAmount < config.BasicConfig.JackpotMinBet)
        return -1;
    const auto& rows = payouts.Rows();
    const auto found =
        std::ranges::find(rows, type, [](const PimRow& row) { return row.Payout->jackpotType; });
    return found == rows.end() ? -1 : static_cast<int>(found - rows.begin());
}

int JackpotWinManager::GetJackpotMultilineData(IRandomGenerator& roller, const MachineConfig& config) const {
    if (!config.BasicConfig.IsJackpot)
        return -1;
    return RandomUtility::RollSingleElement(roller, config.BasicConfig.JackpotPayoutIndexes) - 1;
}

void JackpotWinManager::RefreshJackpotWin(CoreSpinResult& result) {
    const std::string& machine = result.Machine().Name();
    const JackpotType type = JackpotManager::GetJackpotType(machine);
    JackpotBonusPool* pool = result.IsJackpotWin
        ? JackpotManager::Instance().GetJackpotBonusPool(machine, result.JackpotPoolType)
        : nullptr;
    if (!pool)
        return;
    // The points may fall below zero here; there is no chance then until wins have made up for it.
    result.Machine().Records().JackpotPoint() -=
        PointThreshold(type == JackpotType::Single ? JackpotPoolType::Single : result.JackpotPoolType);
    result.RefreshJackpotWinAmount(pool->AdjustBonus(type, result.BetAmount));
    pool->ResetBonus();
}
