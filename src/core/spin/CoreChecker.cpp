/*
 * Judges the one payline of a machine and decides whether a reel should hype. CheckResult takes
 * the symbols from the strips or from the caller, lets reels slide, and then asks the base class
 * for a payout and, if wanted, for a near hit. ShouldHype works on a spin result whose reels may
 * still be open, and notes in HypeMatchID what raised the suspense.
 */
#include "core/spin/CoreChecker.h"

#include "core/spin/CoreSpinResult.h"
#include "core/spin/CoreUtility.h"
#include "core/spin/MachineConfig.h"

namespace {

template <class T>
PerReel<T> First(const PerReel<T>& values, int count) {
    PerReel<T> first;
    for (int i = 0; i < count; ++i)
        first.push_back(values[i]);
    return first;
}

} // namespace

CoreCheckResult
CoreChecker::CheckResult(const StopIndexes& stops, const PimRow* target, CoreCheckMode mode) const {
    return CheckResult(stops, _config.ReelConfig.GetSymbols(stops), target, mode);
}

CoreCheckResult CoreChecker::CheckResult(
    const StopIndexes& stops, const PerReel<int>& symbols, const PimRow* target, CoreCheckMode mode) const {
    const int count = _config.BasicConfig.BasicReelCount();
    // Reels beyond the basic ones are cut off before matching: with four reels of which three are
    // basic, the line holds three.
    Line line{First(symbols, count), First(stops, count), false, target};
    line.IsShifted = PerformSlideStopIndexes(line.Stops);
    // After a slide the given symbols no longer belong to the stops, so the whole line is read
    // again.
    if (line.IsShifted)
        line.Symbols = _config.ReelConfig.GetSymbols(line.Stops);

    CoreCheckResult result;
    result.MatchFlags.assign(_config.BasicConfig.ReelCount, false);
    result.Payout = CheckPayout(line, result.MatchFlags);
    // With PayoutOnly, a line that doesn't pay keeps the type None, which here means undecided and
    // not a loss.
    if (result.Payout) {
        result.Type = SpinResultType::Win;
    } else if (mode == CoreCheckMode::All) {
        result.NearHit = CheckNearHit(line, result.MatchFlags);
        result.Type = result.NearHit ? SpinResultType::NearHit : SpinResultType::Loss;
    }
    return result;
}

float CoreChecker::GetPayoutReward(const StopIndexes& stops) const {
    // The stops are taken as they are: nothing slides here, unlike in CheckResult.
    const Line line{_config.ReelConfig.GetSymbols(stops), stops};
    PerReel<bool> flags(stops.size());
    const PimRow* row = CheckPayout(line, flags);
    return row ? CoreUtility::GetReward(_config, *row->Payout, line.Symbols, flags) : 0;
}

bool CoreChecker::ShouldHype(CoreSpinResult& result, int reel) const {
    if (result.IsFixedList[reel])
        return false;
    const auto& hyped = _config.BasicConfig.HypeEffectWinType;
    const PimRow* target = result.PimData;
    if (target && target->IsUnordered()) {
        // Two reels show enough already.
        const Line line{_config.ReelConfig.GetSymbols(result.Stops), result.Stops, false, target};
        for (const PimRow& row : _config.GetPayoutConfig(result.LuckyMode)->Rows()) {
            if (row.Data->count <= 2 || !TryMatchPartPimData(row, line, 2))
                continue;
            // The first row of more than two symbols that both leading reels fit decides alone. If
            // it isn't among the hyped ones the answer is no, without a look at later rows.
            const auto found = std::ranges::find(hyped, row.Data->id);
            result.HypeMatchID = found == hyped.end() ? -1 : static_cast<int>(found - hyped.begin());
            return found != hyped.end();
        }
        return false;
    }

    // The order of the list is the priority, and the position found becomes HypeMatchID. Ids that
    // the normal table lacks are passed over.
    for (std::size_t i = 0; i < hyped.size(); ++i) {
        const PimRow* row = _config.GetPayoutConfig(CoreLuckyMode::Normal)->FindById(hyped[i]);
        if (row && IsMatchHype(*row, result, reel)) {
            result.HypeMatchID = static_cast<int>(i);
            return true;
        }
    }
    const int minRatio = _config.BasicConfig.HypeEffectMinRatio;
    if (minRatio == 0 || GetPayoutReward(result.Stops) < static_cast<float>(minRatio))
        return false;
    // One past the last listed row stands for the reward: with two hyped rows, 0 and 1 name a row
    // and 2 means that the ratio was reached. A ratio of 0 switches this off.
    result.HypeMatchID = static_cast<int>(hyped.size());
    return true;
}

// Whether the reels before this one show nothing but symbols of the row, or wilds that stand for its sevens.
bool CoreChecker::IsMatchHype(const PimRow& row, const CoreSpinResult& result, int reelCount) const {
    const SymbolConfig& symbols = _config.SymbolConfig;
    const auto isSeven = [&](int symbol) {
        // kNoSymbol is no row of the Symbol sheet, so it is ruled out before its type is asked
        // for.
        return symbol != kNoSymbol && symbols.GetSymbolType(symbol) == SymbolType::Seven;
    };
    const bool hasSeven = std::ranges::any_of(row.Symbols, isSeven);
    const SymbolSet wilds = symbols.GetOfType(SymbolType::Wild) | symbols.GetOfType(SymbolType::Wild7) |
        symbols.GetOfType(SymbolType::BonusWild);
    for (int reel = 0; reel < reelCount; ++reel) {
        const int shown = symbols.GetSymbol(*result.SymbolList[reel].Data);
        // Position doesn't matter: for a row of sevens, a wild followed by a listed seven passes.
        // In a row without sevens a wild counts only if it is listed itself.
        if (std::ranges::find(row.Symbols, shown) == row.Symbols.end() && !(hasSeven && wilds[shown]))
            return false;
    }
    // The first reel has none before it, so it never hypes by a row.
    return reelCount > 0;
}
