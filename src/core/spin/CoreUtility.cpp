#include "core/spin/CoreUtility.h"

#include "core/spin/CoreConfig.h"
#include "core/spin/CoreSpinResult.h"
#include "core/spin/MachineConfig.h"

WinType PuzzleUtility::GetWinType(float winRatio) {
    const MiscConfig& misc = CoreConfig::Instance().MiscConfig();
    const std::pair<int, WinType> tiers[] = {
        {misc.IncredibleWinThreshold, WinType::Incredible},
        {misc.EpicWinThreshold, WinType::Epic},
        {misc.MegaWinThreshold, WinType::Huge},
        {misc.BigWinThreshold, WinType::Big},
    };
    if (!(winRatio > 0))
        return WinType::None;
    for (const auto& [threshold, tier] : tiers) {
        if (winRatio >= static_cast<float>(threshold))
            return tier;
    }
    return WinType::Normal;
}

NormalWinType PuzzleUtility::GetNormalWinType(float winRatio) {
    if (!(winRatio > 0))
        return NormalWinType::None;
    const int threshold = CoreConfig::Instance().MiscConfig().NormalWinHighThreshold;
    return winRatio < static_cast<float>(threshold) ? NormalWinType::Low : NormalWinType::High;
}

float PayoutHelper::GetRatio(std::uint64_t bet, const BasicConfig& basic, const PayoutData& row) {
    if (!basic.IsPeriodRatioBet() || row.periodRatios.empty())
        return row.ratio;
    const auto& bets = basic.PeriodRatioBets;
    const std::size_t level = std::ranges::lower_bound(bets, bet) - bets.begin();
    return row.periodRatios[std::min(level, row.periodRatios.size() - 1)];
}

void SymbolMultiplier::Add(SymbolType type, int multiplier) {
    const float factor = static_cast<float>(multiplier);
    if (type == SymbolType::WildAdd)
        _factor += factor;
    else if (_factor == 0 && multiplier != 1)
        _factor = factor;
    else
        _factor *= factor;
}

bool CoreUtility::IsSymbolMatch(const CoreSymbol& symbol, SymbolType type) {
    return symbol && symbol.Data->symbolType == type;
}

std::vector<int> CoreUtility::GetFullMatchReelIndexs(const ReelSymbols& reels, SymbolType type) {
    std::vector<int> full;
    for (std::size_t reel = 0; reel < reels.size(); ++reel) {
        if (std::ranges::all_of(reels[reel], [&](const auto& symbol) { return IsSymbolMatch(symbol, type); }))
            full.push_back(static_cast<int>(reel));
    }
    return full;
}

std::vector<int> CoreUtility::GetCanMatchReelIndexs(const ReelSymbols& reels, SymbolType type) {
    std::vector<int> matching;
    for (std::size_t reel = 0; reel < reels.size(); ++reel) {
        if (std::ranges::any_of(reels[reel], [&](const auto& symbol) { return IsSymbolMatch(symbol, type); }))
            matching.push_back(static_cast<int>(reel));
    }
    return matching;
}

int CoreUtility::GetMatchSymbolCount(const ReelSymbols& reels, SymbolType type) {
    int count = 0;
    for (const auto& symbols : reels) {
        for (const CoreSymbol& symbol : symbols)
            count += IsSymbolMatch(symbol, type);
    }
    return count;
}

float CoreUtility::GetReward(
    const MachineConfig& config,
    const PayoutData& row,
    const PerReel<int>& symbols,
    const PerReel<bool>& flags) {
    SymbolMultiplier multiplier;
    for (int i = 0; i < symbols.size(); ++i) {
        if (flags[i] && symbols[i] != kNoSymbol && !row.isFixed)
            multiplier.Add(
                config.SymbolConfig.GetSymbolType(symbols[i]), config.SymbolConfig.GetMultiplier(symbols[i]));
    }
    return multiplier.Apply(row.ratio);
}

std::uint64_t CoreUtility::GetNormalizedBetAmount(const MachineConfig& config, std::uint64_t bet) {
    if (!config.BasicConfig.ShouldNormalizeBetAmount())
        return bet;
    const int lines = config.PaylineConfig() ? config.PaylineConfig()->PaylineCount() : 0;
    return lines == 0 ? 0 : bet / lines;
}

int CoreUtility::GetSpinResultRowId(const CoreSpinResult& result) {
    switch (result.Type) {
    case SpinResultType::Win:
        return result.GetPayoutId();
    case SpinResultType::NearHit:
        return result.GetNearHitId();
    case SpinResultType::Loss:
    case SpinResultType::None:
        break;
    }
    return 0;
}

SpinDirection CoreUtility::ReverseDirection(SpinDirection direction) {
    return static_cast<SpinDirection>(-static_cast<int>(direction));
}
