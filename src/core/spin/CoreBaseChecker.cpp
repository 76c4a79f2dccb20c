/*
 * Compares what a line shows with the rows of the payout and near-hit tables of the current lucky
 * mode. CheckPayout and CheckNearHit go through their rows in order and return the first that
 * fits, with IsMatchPimData choosing the rule by payout type. Most rules read the symbols on the
 * line, while the unordered ones count in the windows around the stops. Rows that fail may write
 * flags too, so after a search without a match the flags say nothing about a win.
 */
#include "core/spin/CoreBaseChecker.h"

#include "core/spin/CoreConfig.h"
#include "core/spin/MachineConfig.h"

namespace {

bool MatchInOrder(const std::vector<SymbolSet>& wanted, const PerReel<int>& symbols, PerReel<bool>& flags) {
    bool isMatch = true;
    // Positions beyond the shorter of the two are not compared, and a row without sets matches.
    const int count = std::min(static_cast<int>(wanted.size()), symbols.size());
    for (int i = 0; i < count; ++i) {
        // The loop goes on after a miss because TryMatchPartPimData reads the flags of rows that
        // fail as a whole. The set is asked directly, not through Accepts, so that an open reel
        // can match "@".
        flags[i] = wanted[i][symbols[i]];
        isMatch = isMatch && flags[i];
    }
    return isMatch;
}

// An open reel shows nothing that could be one of many.
bool Accepts(SymbolSet set, int symbol) {
    return symbol != kNoSymbol && set[symbol];
}

bool MatchAll(const PimRow& row, const PerReel<int>& symbols, PerReel<bool>& flags) {
    if (row.Data->count != symbols.size())
        return false;
    for (int i = 0; i < symbols.size(); ++i) {
        // One set serves all reels here. The first miss ends the loop, and the flags of later
        // reels keep what they held.
        flags[i] = !row.Accepted.empty() && Accepts(row.Accepted[0], symbols[i]);
        if (!flags[i])
            return false;
    }
    return true;
}

bool MatchAny(const PimRow& row, const CoreBaseChecker::Line& line, PerReel<bool>& flags) {
    int matches = 0;
    for (int i = 0; i < line.Symbols.size(); ++i) {
        flags[i] = Accepts(row.AnyAccepted, line.Symbols[i]);
        matches += flags[i];
    }
    // More matches than needed are fine: a row with count 2 also fits three accepted symbols.
    if (matches < row.Data->count)
        return false;
    const PimRow* target = line.Target;
    if (!row.Payout || !target || target->JackpotCount() <= 0)
        return true;
    // A row with more jackpot symbols never takes the place of the one that was drawn.
    const int wanted = target->Data->count;
    // For a drawn row of count 3 with two jackpot symbols, a paying row of count 2 passes, one of
    // count 3 passes with at most two jackpot symbols, and one of count 4 fails.
    return row.Data->count < wanted ||
        (row.Data->count == wanted && row.JackpotCount() <= target->JackpotCount());
}

// So many accepted symbols side by side from a position on.
bool MatchRun(const PimRow& row, const PerReel<int>& symbols, int start, PerReel<bool>& flags) {
    int end = start;
    while (end < symbols.size() && Accepts(row.AnyAccepted, symbols[end]))
        ++end;
    // The run may be longer than the row asks for: with count 3 and four accepted symbols from the
    // start, all four reels are flagged. A run that is too short leaves the flags untouched.
    if (end - start < row.Data->count)
        return false;
    flags.assign(symbols.size(), false);
    std::fill(flags.begin() + start, flags.begin() + end, true);
    return true;
}

} // namespace

CoreBaseChecker::CoreBaseChecker(const MachineConfig& config) : _config(config) {
    RefreshLuckyMode(CoreLuckyMode::Normal);
}

// Both tables are borrowed from the machine's config, which therefore has to outlive the checker.
// CheckPayout uses its table without a null test, so the constructor calls this before any check
// can run.
void CoreBaseChecker::RefreshLuckyMode(CoreLuckyMode mode) {
    _payouts = _config.GetPayoutConfig(mode);
    _nearHits = _config.GetNearHitConfig(mode);
}

bool CoreBaseChecker::IsMatchPimData(const PimRow& row, const Line& line, PerReel<bool>& flags) const {
    switch (row.Data->payoutType) {
    case PayoutType::Ordered:
        return MatchInOrder(row.Equal, line.Symbols, flags);
    case PayoutType::OrderedWild:
        return MatchInOrder(row.Accepted, line.Symbols, flags);
    case PayoutType::All:
        return MatchAll(row, line.Symbols, flags);
    case PayoutType::Any:
        return MatchAny(row, line, flags);
    case PayoutType::UnOrdered:
        // The count must be exact, unlike that of Any: with count 2, a third such symbol in the
        // windows makes the row fail.
        return !line.IsShifted && !row.Equal.empty() &&
            CountInWindows(row.Equal[0], line, &flags) == row.Data->count;
    case PayoutType::AnyUnOrdered:
        return !line.IsShifted && CountInWindows(row.AnyEqual, line, &flags) == row.Data->count;
    case PayoutType::Continuous:
        // Five reels and count 3 give the starts 0, 1 and 2. The leftmost run that is long enough
        // supplies the flags.
        for (int start = 0; start < line.Symbols.size() - row.Data->count + 1; ++start) {
            if (MatchRun(row, line.Symbols, start, flags))
                return true;
        }
        return false;
    case PayoutType::Start:
        return MatchRun(row, line.Symbols, 0, flags);
    case PayoutType::Count:
        break;
    }
    return false;
}

bool CoreBaseChecker::TryMatchPartPimData(const PimRow& row, const Line& line, int reels) const {
    PerReel<bool> flags(line.Stops.size());
    // The overall answer is ignored on purpose, since open reels usually make the row fail. Flags
    // of true, true, false with two reels asked for give true. The number asked for must not
    // exceed that of the stops.
    IsMatchPimData(row, line, flags);
    return std::all_of(flags.begin(), flags.begin() + reels, std::identity());
}

int CoreBaseChecker::CountInWindows(SymbolSet symbols, const Line& line, PerReel<bool>* flags) const {
    int total = 0;
    for (int reel = 0; reel < line.Stops.size(); ++reel) {
        if (line.Stops[reel] == CoreDefine::InvalidIndex)
            continue;
        const SingleReel& strip = _config.ReelConfig.GetSingleReel(reel);
        int count = 0;
        // Cells are counted, not reels: two hits on the first reel and one on the third make 3,
        // with the first and third reels flagged.
        for (const int stop : strip.GetVisibleStopIndexes(line.Stops[reel]))
            count += symbols[strip.GetSymbol(stop)];
        if (flags)
            (*flags)[reel] = count > 0;
        total += count;
    }
    return total;
}

const PimRow* CoreBaseChecker::CheckPayout(const Line& line, PerReel<bool>& flags) const {
    // The symbol on the first reel narrows the rows to try, so the line needs at least one reel.
    // Where several rows fit, their order in the table decides.
    for (const PimRow* row : _payouts->RowsWithFirst(line.Symbols[0])) {
        if (row->PaysOn(line.PaylineId) && IsMatchPimData(*row, line, flags))
            return row;
    }
    return nullptr;
}

const PimRow* CoreBaseChecker::CheckNearHit(const Line& line, PerReel<bool>& flags) const {
    if (!_nearHits)
        return nullptr;
    for (const PimRow& row : _nearHits->Rows()) {
        if (IsNearHit(row, line, flags))
            return &row;
    }
    return nullptr;
}

// Whether one reel is one stop away from showing the row. An open reel counts as if it stood before its first
// stop: losses, whose reels are tested while others are open, are drawn with that.
bool CoreBaseChecker::IsNearHit(const PimRow& row, const Line& line, PerReel<bool>& flags) const {
    // Exactly one symbol must be missing: a row of count 3 is near when the windows show two.
    if (row.Data->payoutType == PayoutType::UnOrdered || row.Data->payoutType == PayoutType::AnyUnOrdered)
        return !row.Equal.empty() && CountInWindows(row.Equal[0], line, nullptr) == row.Data->count - 1;
    Line moved = line;
    // The symbols are read afresh from the strips, so held or switched ones that the caller put on
    // the line play no part in near hits.
    moved.Symbols = _config.ReelConfig.GetSymbols(line.Stops);
    for (int reel = 0; reel < line.Stops.size(); ++reel) {
        const SingleReel& strip = _config.ReelConfig.GetSingleReel(reel);
        const int symbol = moved.Symbols[reel];
        for (const int offset : {1, -1}) {
            moved.Symbols[reel] = strip.GetSymbol(strip.GetNeighborStopIndex(line.Stops[reel], offset));
            // On success the flags describe the line with this reel moved, not the line as it
            // stands.
            if (IsMatchPimData(row, moved, flags))
                return true;
        }
        // Without putting the symbol back, the next reel would be tried with two reels moved at
        // once.
        moved.Symbols[reel] = symbol;
    }
    return false;
}

bool CoreBaseChecker::PerformSlideStopIndexes(StopIndexes& stops) const {
    bool isSlide = false;
    for (int reel = 0; _config.BasicConfig.HasSlide && reel < stops.size(); ++reel) {
        const SingleReel& strip = _config.ReelConfig.GetSingleReel(reel);
        for (const SpinDirection direction : {SpinDirection::Up, SpinDirection::Down}) {
            // Up is tried before down, and the break below ends the search after one step.
            // Otherwise a reel that has just moved could be tested again from its new stop.
            if (stops[reel] == CoreDefine::InvalidIndex ||
                !strip.ShouldSlideToNeighbor(stops[reel], direction))
                continue;
            stops[reel] = strip.GetNeighborStopIndex(stops[reel], direction);
            isSlide = true;
            break;
        }
    }
    return isSlide;
}

float CoreBaseChecker::GetHypeMultiLineThreshold() const {
    const int own = _config.BasicConfig.HypeEffectMinRatio;
    // A machine's own ratio goes first: 20 gives 20.0, while zero or less falls back to the shared
    // setting.
    return own > 0 ? static_cast<float>(own) : CoreConfig::Instance().MiscConfig().MultiLineHypeThreshold;
}
