#include "core/spin/CoreUtility.h"

#include "core/spin/CoreConfig.h"
#include "core/spin/CoreSpinResult.h"
#include "core/spin/MachineConfig.h"

WinType PuzzleUtility::GetWinType(float winRatio) {
    if (!(winRatio > 0))
        return WinType::None;
    for (const WinType tier : {WinType::Incredible, WinType::Epic, WinType::Huge, WinType::Big}) {
        if (winRatio >= static_cast<float>(CoreUtility::GetWinTypeThreshold(tier)))
            return tier;
    }
    return WinType::Normal;
}

NormalWinType PuzzleUtility::GetNormalWinType(float winRatio) {
    if (!(winRatio > 0))
        return NormalWinType::None;
    const int threshold = CoreUtility::GetWinTypeThreshold(WinType::Normal);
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

int CoreUtility::GetWinTypeThreshold(WinType type) {
    const MiscConfig& misc = CoreConfig::Instance().MiscConfig();
    switch (type) {
    case WinType::Big:
        return misc.BigWinThreshold;
    case WinType::Huge:
        return misc.MegaWinThreshold;
    case WinType::Epic:
        return misc.EpicWinThreshold;
    case WinType::Incredible:
        return misc.IncredibleWinThreshold;
    case WinType::None:
    case WinType::Normal:
    case WinType::Jackpot:
        break;
    }
    return misc.NormalWinHighThreshold;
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

std::vector<std::vector<int>> CoreUtility::GetMatchRows(const ReelSymbols& reels, SymbolType type) {
    std::vector<std::vector<int>> rows(reels.size());
    for (std::size_t reel = 0; reel < reels.size(); ++reel) {
        for (int cell = 0; cell < std::ssize(reels[reel]); ++cell) {
            if (IsSymbolMatch(reels[reel][cell], type))
                rows[reel].push_back(cell - 1);
        }
    }
    return rows;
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

PerReel<CoreSymbol> CoreUtility::FetchSymbols(
    const PerReel<CoreSymbol>& symbols, const std::function<bool(const CoreSymbol& symbol)>& test) {
    PerReel<CoreSymbol> fetched;
    for (const CoreSymbol& symbol : symbols)
        fetched.push_back(test(symbol) ? symbol : CoreSymbol());
    return fetched;
}

int CoreHelper::GetIndexCountForAllVisibleStopIndexes(
    const MachineConfig& config, const StopIndexes& stops, const NameTest& test) {
    int count = 0;
    for (int reel = 0; reel < stops.size(); ++reel) {
        const SingleReel& strip = config.ReelConfig.GetSingleReel(reel);
        for (const int stop : strip.GetVisibleStopIndexes(stops[reel]))
            count += test(config.SymbolConfig.GetSymbolData(strip.GetSymbol(stop)).name);
    }
    return count;
}

std::vector<CoreSymbol>
CoreHelper::GetSymbolForPaylineStopIndexes(const CoreSpinResult& result, const NameTest& test) {
    std::vector<CoreSymbol> found;
    std::ranges::copy_if(result.SymbolList, std::back_inserter(found), [&](const auto& symbol) {
        return test(symbol.Data->name);
    });
    return found;
}

std::vector<CoreSymbol>
CoreHelper::GetSymbolsForAllVisibleStopIndexes(const CoreSpinResult& result, const NameTest& test) {
    std::vector<CoreSymbol> found = GetSymbolForPaylineStopIndexes(result, test);
    std::ranges::copy_if(result.NonPayoutLineSymbolList, std::back_inserter(found), [&](const auto& symbol) {
        return test(symbol.Data->name);
    });
    return found;
}
