/*
 * Finds what the lines of a spin show and decides whether a reel deserves suspense. A check turns
 * strip stops or drawn cells into a window, reads one line after another from it and keeps each
 * line that shows a row, as a win if the line pays and as a near hit otherwise. Totals and type
 * are derived once all lines are in. The derived checkers take the window from elsewhere or add
 * marks to a finished check, and the suspense tests reuse the same window and line code on a spin
 * whose stops are already known.
 */
#include "core/spin/CoreMultiLineChecker.h"

#include "core/spin/CoreSpinResult.h"
#include "core/spin/CoreUtility.h"
#include "core/spin/MachineConfig.h"
#include "core/spin/SmallGameConfigs.h"

// Call it again whenever the lists change, since nothing else here keeps the totals in step. The
// type goes by which list has entries, not by the sums: one win of 5 beside two near hits of 2
// gives PayoutReward 5, NearHitReward 4 and type Win.
void CoreMultiLineCheckResult::RefreshResult() {
    const auto sum = [](const Infos& infos) {
        float reward = 0;
        for (const MultiLineMatchInfo& info : infos)
            reward += info.Reward;
        return reward;
    };
    PayoutReward = sum(LineWins);
    NearHitReward = sum(NearHitInfos);
    Type = !LineWins.empty()    ? SpinResultType::Win
        : !NearHitInfos.empty() ? SpinResultType::NearHit
                                : SpinResultType::Loss;
}

// The pointer leads into a list of the result, so callers finish with it before they add the next
// line, which may move the entries.
MultiLineMatchInfo* CoreMultiLineChecker::AddLine(
    CoreMultiLineCheckResult& result, const PaylineConfig::Line& payline, const Line& line) const {
    // One flag for each symbol of the line, which on mask lines is fewer than the machine has
    // cells.
    PerReel<bool> flags(line.Symbols.size());
    const PimRow* row = CheckPayout(line, flags);
    if (!row)
        return nullptr;
    MultiLineMatchInfo& info = (payline.IsPayline ? result.LineWins : result.NearHitInfos).emplace_back();
    info.LineId = payline.Id;
    info.Stops = line.Stops;
    info.Payout = row->Payout;
    info.PayoutType = row->Payout->payoutType;
    info.MatchFlags = flags;
    info.Reward = CoreUtility::GetReward(_config, *row->Payout, line.Symbols, flags);
    // A line crosses each reel once, so each reel gets exactly one row here.
    for (const int offset : payline.Offsets)
        info.ReelPayline.push_back({offset});
    return &info;
}

CoreMultiLineCheckResult CoreMultiLineChecker::CheckResultWithStopIndexes(const StopIndexes& stops) const {
    return CheckLines(stops, GetWindow(stops));
}

// The window is as wide as the list of stops. HypesForReward relies on this when it passes only
// the reels on the left.
CoreMultiLineChecker::Window CoreMultiLineChecker::GetWindow(const StopIndexes& stops) const {
    Window window;
    for (int reel = 0; reel < stops.size(); ++reel) {
        const SingleReel& strip = _config.ReelConfig.GetSingleReel(reel);
        const auto seen = strip.GetVisibleStopIndexes(stops[reel]);
        window.push_back({strip.GetSymbol(seen[0]), strip.GetSymbol(seen[1]), strip.GetSymbol(seen[2])});
    }
    return window;
}

// Every spin does this for all lines, so it computes only what decides whether a line shows a row.
CoreMultiLineCheckResult
CoreMultiLineChecker::CheckLines(const StopIndexes& stops, const Window& window) const {
    CoreMultiLineCheckResult result;
    for (const PaylineConfig::Line& payline : _config.PaylineConfig()->AlllineList()) {
        // AddLine stored the stops of the spin itself; they are replaced by the stops moved along
        // the line.
        if (MultiLineMatchInfo* info = AddLine(result, payline, GetLine(payline, stops, window)))
            info->Stops = _config.ReelConfig.OffsetStopIndexes(stops, payline.Offsets);
    }
    result.RefreshResult();
    return result;
}

CoreBaseChecker::Line CoreMultiLineChecker::GetLine(
    const PaylineConfig::Line& payline, const StopIndexes& stops, const Window& window) const {
    Line line;
    line.Stops = stops;
    // Offsets count from the middle row and must lie between -1 and 1: offsets 0, -1, 1 read
    // window rows 1, 0 and 2. The line needs an offset for each reel of the window.
    for (int reel = 0; reel < window.size(); ++reel)
        line.Symbols.push_back(window[reel][payline.Offsets[reel] + 1]);
    line.IsShifted = payline.IsShifted();
    if (_config.BasicConfig.IsMultiLinePayline())
        line.PaylineId = payline.Id;
    return line;
}

// An offset of 1 marks a cell as part of the line. The marked cells are packed into a short line,
// which is checked like any other, and its flags are then spread over the whole grid.
CoreMultiLineCheckResult
CoreMultiLineChecker::CheckNineLineResultWithStopIndexes(const StopIndexes& stops) const {
    const PerReel<int> symbols = _config.ReelConfig.GetSymbols(stops);
    CoreMultiLineCheckResult result;
    for (const PaylineConfig::Line& payline : _config.PaylineConfig()->AlllineList()) {
        Line line;
        line.IsShifted = true; // no window is there to count in
        for (int cell = 0; cell < stops.size(); ++cell) {
            if (payline.Offsets[cell] != 1)
                continue;
            // Only marked cells are added, so the stops kept for a win stay packed, while its
            // flags end up with one entry per cell.
            line.Stops.push_back(stops[cell]);
            line.Symbols.push_back(symbols[cell]);
        }
        MultiLineMatchInfo* info = AddLine(result, payline, line);
        if (!info)
            continue;
        // The flags of the line belong to its cells.
        PerReel<bool> flags(stops.size());
        // Counts marked cells only, because && skips the increment elsewhere. With cells 3, 4 and
        // 5 marked and packed flags true, true, false, only cells 3 and 4 end up true.
        int place = 0;
        for (int cell = 0; cell < stops.size(); ++cell)
            flags[cell] = payline.Offsets[cell] == 1 && info->MatchFlags[place++];
        info->MatchFlags = flags;
    }
    result.RefreshResult();
    return result;
}

// --- suspense

bool CoreMultiLineChecker::IsSymbolMatch(const PimRow& row, const PerReel<bool>& flags) {
    // The first half is rounded up: 3 of 5 reels, 2 of 3. Ordered rows must fit on all of these,
    // while unordered ones may lack one symbol, so a count of 3 needs two matches there.
    const int first = (flags.size() + 1) / 2;
    const int matches = static_cast<int>(std::count(flags.begin(), flags.begin() + first, true));
    return row.IsUnordered() ? matches >= row.Data->count - 1 : matches == first;
}

bool CoreMultiLineChecker::HypesForRow(
    CoreSpinResult& result, const Window& window, const std::vector<PaylineConfig::Line>& lines) const {
    const std::vector<int>& ids = _config.BasicConfig.HypeEffectWinType;
    // The order of the ids is their priority, and HypeMatchID gets the place in this list, not the
    // payout id. With ids 12 and 7, a promise of row 7 gives 1. Ids without a row are passed over
    // but keep their place.
    for (std::size_t place = 0; place < ids.size(); ++place) {
        const PimRow* row = _config.GetPayoutConfig(CoreLuckyMode::Normal)->FindById(ids[place]);
        if (!row)
            continue;
        for (const PaylineConfig::Line& payline : lines) {
            PerReel<bool> flags(window.size());
            // Only the flags matter, as the row need not be complete. They start out false for
            // each line, so no match carries over.
            IsMatchPimData(*row, GetLine(payline, result.Stops, window), flags);
            if (!IsSymbolMatch(*row, flags))
                continue;
            result.HypeMatchID = static_cast<int>(place);
            return true;
        }
    }
    return false;
}

bool CoreMultiLineChecker::HypesForReward(CoreSpinResult& result, int reel) const {
    if (_config.BasicConfig.HypeEffectMinRatio == 0 || reel == 0)
        return false;
    // Plays the reels on the left as if they were the whole spin.
    StopIndexes stops;
    for (int before = 0; before < reel; ++before)
        stops.push_back(result.Stops[before]);
    float reward = 0;
    if (_config.BasicConfig.IsMultiRowMachine) {
        // Masks cover the whole grid, so the list is filled up to full length. Otherwise a line of
        // three cells with two of them known would be checked as a line of two.
        while (stops.size() < result.Stops.size())
            stops.push_back(CoreDefine::InvalidIndex);
        reward = CheckNineLineResultWithStopIndexes(stops).PayoutReward;
    } else {
        reward = CheckResultWithStopIndexes(stops).PayoutReward;
    }
    if (reward < GetHypeMultiLineThreshold())
        return false;
    // One past the last place in the list, so it can't be mistaken for an id set by HypesForRow.
    result.HypeMatchID = static_cast<int>(_config.BasicConfig.HypeEffectWinType.size());
    return true;
}

bool CoreMultiLineChecker::ShouldHype(CoreSpinResult& result, int reel) const {
    const BasicConfig& basic = _config.BasicConfig;
    if (basic.IsMultiRowMachine && !basic.HypeEffectWinType.empty()) {
        // Whole columns count, not cell numbers: two bonus bets in columns left of this one are
        // enough. The id is 0 unless the reward test sets its own.
        int before = 0; // bonus bets in the columns to the left
        for (int cell = 0; cell < result.SymbolList.size(); ++cell)
            before += basic.ColumnOf(cell) < basic.ColumnOf(reel) &&
                CoreUtility::IsSymbolMatch(result.SymbolList[cell], SymbolType::BonusBet);
        result.HypeMatchID = 0;
        return before > 1 || HypesForReward(result, reel);
    }
    // The row test goes first, so its id stands when both would hold.
    return HypesForRow(result, GetWindow(result.Stops), _config.PaylineConfig()->PaylineList()) ||
        HypesForReward(result, reel);
}

// --- dollar rolls

CoreMultiLineBonusPayChecker::CoreMultiLineBonusPayChecker(const MachineConfig& config)
    : CoreMultiLineChecker(config) {
    // Without dollar rolls the id stays 0, and ShouldHype then returns false for the last reel.
    if (const auto* dollars = config.GetSmallGameConfig<DollarRollConfig>(SmallGameState::DollarRoll))
        _trigPayoutId = dollars->TrigPayoutId;
}

CoreMultiLineCheckResult
CoreMultiLineBonusPayChecker::CheckResultWithStopIndexes(const StopIndexes& stops) const {
    CoreMultiLineCheckResult result = CoreMultiLineChecker::CheckResultWithStopIndexes(stops);
    // Sets the last flag on top of what the match gave, so the last reel counts as part of the
    // trigger row.
    for (MultiLineMatchInfo& info : result.LineWins) {
        if (info.Payout->id == _trigPayoutId)
            info.MatchFlags[info.MatchFlags.size() - 1] = true;
    }
    return result;
}

// Reels before the last follow the usual rules. For the last one only the trigger row counts,
// looked up in the result itself.
bool CoreMultiLineBonusPayChecker::ShouldHype(CoreSpinResult& result, int reel) const {
    if (reel + 1 != _config.BasicConfig.ReelCount)
        return CoreMultiLineChecker::ShouldHype(result, reel);
    return _trigPayoutId != 0 && result.HasPayout(_trigPayoutId);
}

// --- cells that are drawn

bool CoreMultiLineVolatileSymbolCheck::IsMatchJackpot(SymbolType type) {
    return type == SymbolType::Bonus || type == SymbolType::Jackpot || type == SymbolType::BonusRespin;
}

// Reads the first three cells of each reel, so each must have at least that many.
CoreMultiLineChecker::Window CoreMultiLineVolatileSymbolCheck::GetWindow(const ReelSymbols& symbols) const {
    Window window;
    for (const std::vector<CoreSymbol>& cells : symbols) {
        const auto at = [&](int row) { return _config.SymbolConfig.GetSymbol(*cells[row].Data); };
        window.push_back({at(0), at(1), at(2)});
    }
    return window;
}

// Symbols come from the cells alone; the stops are only recorded with the lines found.
CoreMultiLineCheckResult CoreMultiLineVolatileSymbolCheck::CheckResultWithReelSymbolList(
    const StopIndexes& stops, const ReelSymbols& symbols) const {
    return CheckLines(stops, GetWindow(symbols));
}

bool CoreMultiLineVolatileSymbolCheck::ShouldHype(CoreSpinResult& result, int reel) const {
    const ReelSymbols& symbols = result.ReelSymbolList;
    const BasicConfig& basic = _config.BasicConfig;
    if (symbols.empty())
        return false;
    // Lines that don't pay can raise suspense here too.
    if (HypesForRow(result, GetWindow(symbols), _config.PaylineConfig()->AlllineList()))
        return true;
    if (basic.HypeEffectSpecialSymbolCount != 0) {
        int special = 0, bonuses = 0;
        // The last reel is left out, as it is the one being waited for.
        for (std::size_t other = 0; other + 1 < symbols.size(); ++other) {
            for (const CoreSymbol& symbol : symbols[other]) {
                special += IsMatchJackpot(symbol.Data->symbolType);
                bonuses += symbol.Data->symbolType == SymbolType::Bonus;
            }
        }
        // Symbols are counted, not reels, so two on one reel count twice. On five reels, exactly
        // four Bonus symbols are enough even if the configured count is higher.
        if (special >= basic.HypeEffectSpecialSymbolCount || bonuses == std::ssize(symbols) - 1) {
            result.HypeMatchID = 0;
            return true;
        }
    }
    return HypesForReward(result, reel);
}

CoreMultiLineCheckResult CoreMultiRowRandomSymbolChecker::CheckResultWithReelSymbolList(
    const StopIndexes& stops, const ReelSymbols& symbols) const {
    CoreMultiLineCheckResult result =
        CoreMultiLineVolatileSymbolCheck::CheckResultWithReelSymbolList(stops, symbols);
    // Taken from the reward of the lines, before the special symbols join the result. Their entry
    // is added even when none has landed.
    result.WinTypes.push_back(PuzzleUtility::GetWinType(result.PayoutReward));
    result.AddPayoutInfoList({MultiLineMatchInfo::OfSpecialSymbols(stops, symbols, IsMatchJackpot)});
    return result;
}

// LineId and Payout keep their defaults, as neither a line nor a row stands behind this entry.
MultiLineMatchInfo MultiLineMatchInfo::OfSpecialSymbols(
    const StopIndexes& stops,
    const std::vector<std::vector<CoreSymbol>>& reels,
    bool (*isSpecial)(SymbolType type)) {
    MultiLineMatchInfo info;
    info.Stops = stops;
    for (const auto& symbols : reels) {
        // Rows use the scale of the payline offsets, so a SymbolOffset of 0 becomes -1. A reel
        // without special symbols still adds an empty list and a false flag, which keeps both
        // lists indexed by reel.
        InlineVector<int, CoreDefine::PaylineHorizonCount> rows;
        for (const CoreSymbol& symbol : symbols) {
            if (isSpecial(symbol.Data->symbolType))
                rows.push_back(symbol.SymbolOffset - 1);
        }
        info.ReelPayline.push_back(rows);
        info.MatchFlags.push_back(!rows.empty());
    }
    return info;
}
