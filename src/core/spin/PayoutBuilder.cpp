/*
 * Finds reel stops that show a wanted payout row. Build branches on the row's payout type: ordered
 * rows take a symbol for each reel, rows of any symbols choose reels and test stops with the
 * checker, and unordered rows spread a count over the windows with tables that the constructor
 * prepares. All steps share one list of stops in which kNone marks an open reel, and later steps
 * rely on which reels are still open, so their order matters. Most draws advance the roller that
 * the caller handed in; adding, dropping or moving one changes what a given seed yields.
 */
#include "core/spin/PayoutBuilder.h"

#include "core/spin/CoreChecker.h"
#include "core/spin/MachineConfig.h"
#include "utility/RandomUtility.h"

#include <numeric>

using RandomUtility::RollInt;
using RandomUtility::RollSingleElement;

namespace {

// Where a rule draws again until something fits, workbooks may leave nothing that does.
constexpr int kMostTries = 1000;

// Stands both for a reel that has no stop yet and for a draw that found nothing.
constexpr int kNone = CoreDefine::InvalidIndex;

} // namespace

PayoutBuilder::PayoutBuilder(
    const MachineConfig& config, const CoreChecker* checker, IRandomGenerator& roller)
    : _config(config), _checker(checker), _roller(roller) {
    // The normal mode must have a payout table, since it is used without a test for null.
    const auto& rows = config.GetPayoutConfig(CoreLuckyMode::Normal)->Rows();
    for (int reel = 0; reel < config.BasicConfig.ReelCount; ++reel) {
        auto& tables = _countTables.emplace_back(config.SymbolConfig.Count());
        // Lists are made only for symbols that an unordered row of the normal table names first.
        // For each count they hold the stops whose window shows the symbol that many times.
        for (const PimRow& row : rows) {
            if (row.Data->payoutType != PayoutType::UnOrdered || row.Symbols.empty())
                continue;
            for (int count = 0; count <= CoreDefine::UnorderSymbolCount; ++count)
                tables[row.Symbols[0]][count] = Reel(reel).GetSymbolNumStopIndexList(row.Symbols[0], count);
        }
    }
}

const SingleReel& PayoutBuilder::Reel(int reel) const {
    return _config.ReelConfig.GetSingleReel(reel);
}

// Besides returning the stops, this sets order.MatchFlags for the reels that make up the row. A
// stop can come back as kNone if the strip has nothing that fits.
StopIndexes PayoutBuilder::Build(const Order& order) {
    const PimRow& row = order.Row;
    const int reels = _config.BasicConfig.BasicReelCount();
    StopIndexes stops(reels, kNone);
    switch (row.Data->payoutType) {
    case PayoutType::Ordered:
    case PayoutType::OrderedWild:
    case PayoutType::All:
        for (int reel = 0; reel < reels; ++reel) {
            // Rows may name fewer symbols than there are reels; the others show anything.
            const std::size_t place = row.Data->payoutType == PayoutType::All ? 0 : reel;
            // Rows of type All use their first symbol on every reel, the ordered types the symbol
            // at the reel's own place.
            const int symbol = place < row.Symbols.size() ? row.Symbols[place] : kNoSymbol;
            stops[reel] = order.Fixed[reel] ? order.Fixed[reel].SymbolIndex() : RollStopIndex(reel, symbol);
            order.MatchFlags[reel] = true;
        }
        // Plain ordered rows keep exactly the symbols they name; only the other two types may have
        // sevens and bars replaced by wilds. All reels are offered, as RollWilds itself leaves out
        // the fixed ones.
        if (row.Data->payoutType != PayoutType::Ordered && row.IsSevenBar) {
            Reels all(reels);
            std::iota(all.begin(), all.end(), 0);
            RollWilds(order, stops, std::move(all));
        }
        break;
    case PayoutType::Any:
    case PayoutType::AnyUnOrdered:
        PayoutAnyHandler(order, stops);
        break;
    case PayoutType::UnOrdered:
        stops = PayoutUnorderedHandler(row, order.Fixed, reels, true);
        // The flags are cleared first because there may be more of them than basic reels; those
        // beyond stay false.
        order.MatchFlags.assign(order.MatchFlags.size(), false);
        std::fill_n(order.MatchFlags.begin(), reels, true);
        break;
    case PayoutType::Continuous:
    case PayoutType::Start:
    case PayoutType::Count:
        assert(!"machines with one line have no such rows");
        break;
    }
    return stops;
}

// --- stops

int PayoutBuilder::RollStopIndex(int reel, int symbol) {
    if (symbol == kNoSymbol)
        return RollInt(_roller, Reel(reel).SymbolCount());
    const std::span<const int> stops = Reel(reel).GetStopIndexes(symbol);
    return stops.empty() ? kNone : RollSingleElement(_roller, stops);
}

int PayoutBuilder::RollStopIndex(int reel, std::span<const int> symbols) {
    // A symbol that the strip lacks is taken out and another is drawn, so kNone means that none of
    // them is on this reel. A symbol listed twice has two places in the draw.
    std::vector<int> rest(symbols.begin(), symbols.end());
    while (!rest.empty()) {
        const int place = RollInt(_roller, static_cast<int>(rest.size()));
        if (const int stop = RollStopIndex(reel, rest[place]); stop != kNone)
            return stop;
        rest.erase(rest.begin() + place);
    }
    return kNone;
}

PayoutBuilder::Symbols PayoutBuilder::SymbolsOf(int reel, SymbolSet wanted) const {
    Symbols symbols;
    for (const int symbol : Reel(reel).Symbols()) {
        if (wanted[symbol])
            symbols.push_back(symbol);
    }
    return symbols;
}

// Whether stops, of which some may be open, don't show a row that stands before the wanted one.
bool PayoutBuilder::Passes(const PimRow& row, const StopIndexes& stops) const {
    const CoreCheckResult check = _checker->CheckResult(stops, &row, CoreCheckMode::PayoutOnly);
    // Rows with a smaller id stand first. A line without a payout passes, as does one that pays
    // the wanted row or a later one; rows of type AnyUnOrdered are not held to this at all.
    if (!check.Payout || check.Payout->Data->id >= row.Data->id ||
        row.Data->payoutType == PayoutType::AnyUnOrdered)
        return true;
    // An earlier row is tolerated only if the wanted one has jackpots and the shown one matches
    // its jackpots or its count. If 2 jackpots and a count of 3 are wanted, an earlier row with 2
    // jackpots passes, while one with 1 jackpot and a count of 2 does not.
    return row.JackpotCount() >= 1 &&
        (check.Payout->JackpotCount() >= row.JackpotCount() || check.Payout->Data->count >= row.Data->count);
}

// Draws a symbol, then one of its stops, until a stop passes. The caller's list of symbols shrinks
// on the way: those without a passing stop are removed, so that a further call with the same list
// doesn't try them again.
int PayoutBuilder::RollSingleStopIndex(
    const PimRow& row, const StopIndexes& stops, int reel, Symbols& symbols) {
    // The trial stops go into a copy. The caller's stops stay as they are, and it has to store the
    // result itself.
    StopIndexes tried = stops;
    while (!symbols.empty()) {
        const int symbol = RollSingleElement(_roller, symbols);
        Symbols candidates;
        for (const int stop : Reel(reel).GetStopIndexes(symbol))
            candidates.push_back(stop);
        while (!candidates.empty()) {
            const int place = RollInt(_roller, candidates.size());
            tried[reel] = candidates[place];
            if (!Passes(row, tried)) {
                // Each refused stop is removed, so the search ends after the last one instead of
                // drawing forever.
                candidates.erase(place);
                continue;
            }
            const bool isCherry = _config.SymbolConfig.GetSymbolType(Reel(reel).GetSymbol(tried[reel])) ==
                SymbolType::WildCherry;
            // The checker has judged the cherry at the drawn stop; only then is the stop shifted
            // by an offset. This offset doesn't come from _roller, so it leaves the machine's seed
            // alone.
            if (WildCherryCanHelp && isCherry) {
                constexpr int kOffsets[] = {-1, 0, 1};
                const int offset = RandomUtility::RandomIndexWithoutRandomGenerator(kOffsets);
                return Reel(reel).GetNeighborStopIndex(tried[reel], offset);
            }
            return tried[reel];
        }
        Symbols rest;
        for (const int other : symbols) {
            if (other != symbol)
                rest.push_back(other);
        }
        symbols = rest;
    }
    return kNone;
}

// --- rows of any symbols

void PayoutBuilder::PayoutAnyHandler(const Order& order, StopIndexes& stops) {
    // The row's own reels come first. Wilds are shifted while the other reels are still open and
    // thus left out, and only then are those filled. Replacing symbols by wilds comes last and
    // concerns just the reels drawn here, not the fixed ones.
    const bool isUnordered = order.Row.Data->payoutType == PayoutType::AnyUnOrdered;
    Reels wildReels = FillAnyCountSymbols(order, stops);
    if (isUnordered)
        PutWildsOnPayline(order.Row, stops, _config.SymbolConfig.GetWilds(), true);
    if (order.Row.Data->count < stops.size())
        FillRest(order, stops, isUnordered);
    RollWilds(order, stops, std::move(wildReels));
}

PayoutBuilder::Reels PayoutBuilder::FillAnyCountSymbols(const Order& order, StopIndexes& stops) {
    const PimRow& row = order.Row;
    Reels options;
    int fixed = 0;
    for (int reel = 0; reel < stops.size(); ++reel) {
        if (order.Fixed[reel]) {
            stops[reel] = order.Fixed[reel].SymbolIndex();
            order.MatchFlags[reel] = true;
            // A fixed reel whose symbol belongs to the row lowers the number still to be drawn:
            // with a count of 3 and one such reel, two more are chosen from the options.
            fixed += row.AnyEqual[_config.SymbolConfig.GetSymbol(*order.Fixed[reel].Data)];
        } else if (Reel(reel).IsContainAnySymbol(row.AnyEqual)) {
            options.push_back(reel);
        }
    }

    SymbolSet wanted = row.AnyEqual;
    if (order.Type == SpinResultType::NearHit && _config.BasicConfig.HasSlide)
        wanted &= ~_config.SymbolConfig.GetSliding();
    // Exact jackpot numbers are kept only for rows of type Any; the others take whatever symbol of
    // the row passes.
    const bool countsJackpots = row.Data->payoutType == PayoutType::Any && row.JackpotCount() > 0;
    int remaining = row.JackpotCount();
    const Reels chosen = RandomUtility::RollList(_roller, options, row.Data->count - fixed);
    int reelsLeft = static_cast<int>(chosen.size());
    for (const int reel : chosen) {
        // Lowered before the draw, so that it tells how many reels follow this one.
        // RollJackpotStop recognizes the last reel by 0.
        --reelsLeft;
        if (countsJackpots) {
            stops[reel] = RollJackpotStop(order, stops, reel, remaining, reelsLeft);
        } else {
            Symbols symbols = SymbolsOf(reel, wanted);
            stops[reel] = RollSingleStopIndex(row, stops, reel, symbols);
        }
        order.MatchFlags[reel] = true;
    }
    return chosen;
}

// Symbols carry different numbers of jackpots; the reels together must show exactly as many as the row says.
int PayoutBuilder::RollJackpotStop(
    const Order& order, const StopIndexes& stops, int reel, int& remaining, int reelsLeft) {
    Symbols symbols = SymbolsOf(reel, order.Row.AnyEqual);
    int stop = kNone;
    while (!symbols.empty()) {
        const int found = RollSingleStopIndex(order.Row, stops, reel, symbols);
        // No symbol that is left has a passing stop. The result is then the last stop found
        // before, or kNone if there was none.
        if (found == kNone)
            break;
        stop = found;
        const int symbol = Reel(reel).GetSymbol(stop);
        const int rest = remaining - _config.SymbolConfig.GetSymbolData(symbol).jackpotCount;
        // Each reel to come must be able to show at least one jackpot and at most the maximum.
        // With 4 wanted on two reels and a maximum of 3, a first symbol with 1 leaves 3 and fits;
        // one with none leaves 4, which is too many for the last reel.
        const bool fits = reelsLeft == 0
            ? rest == 0
            : rest > 0 && rest >= reelsLeft && rest <= reelsLeft * _config.SymbolConfig.JackpotCountMax();
        if (fits) {
            remaining = rest;
            break;
        }
        // The symbol that didn't fit is taken out, so every pass has fewer to choose from. The
        // remaining number changes only when a symbol fits.
        Symbols others;
        for (const int other : symbols) {
            if (other != symbol)
                others.push_back(other);
        }
        symbols = others;
    }
    return stop;
}

// Reels that don't belong to the row show something else.
void PayoutBuilder::FillRest(const Order& order, StopIndexes& stops, bool avoidsCherries) {
    const SymbolConfig& config = _config.SymbolConfig;
    const SymbolSet noted = config.GetOfType(SymbolType::Bar) | config.GetOfType(SymbolType::Seven);
    const SymbolSet cherries = config.GetOfType(SymbolType::WildCherry);
    bool hasNoted = false;
    for (int reel = 0; reel < stops.size(); ++reel) {
        if (stops[reel] != kNone)
            continue;
        Symbols symbols;
        // Wilds are left out along with the row's own symbols, since they could stand for one of
        // them and lengthen the row.
        for (const int symbol : Reel(reel).NonWildSymbols()) {
            if (!order.Row.AnyEqual[symbol])
                symbols.push_back(symbol);
        }
        const auto isAccepted = [&](int stop) {
            const int above = Reel(reel).GetSymbol(Reel(reel).GetNeighborStopIndex(stop, 1));
            const int below = Reel(reel).GetSymbol(Reel(reel).GetNeighborStopIndex(stop, -1));
            if (cherries[above] || cherries[below])
                return false;
            // A bar or seven is accepted on one of these reels at most, and only if at least two
            // are outside the row. With three reels and a count of 1 a single one may appear; with
            // a count of 2 none may.
            return !noted[Reel(reel).GetSymbol(stop)] ||
                (stops.size() - order.Row.Data->count > 1 && !hasNoted);
        };
        int stop = RollSingleStopIndex(order.Row, stops, reel, symbols);
        // Only rows of type AnyUnOrdered are this strict. When the tries are used up, the last
        // stop stays even though it wasn't accepted.
        for (int i = 0; avoidsCherries && stop != kNone && !isAccepted(stop) && i < kMostTries; ++i)
            stop = RollSingleStopIndex(order.Row, stops, reel, symbols);
        stops[reel] = stop;
        hasNoted = hasNoted || (stop != kNone && noted[Reel(reel).GetSymbol(stop)]);
    }
}

// Rows that count anywhere in the window may show their wilds on the line or beside it. Drawn apart from the
// machine's seed.
void PayoutBuilder::PutWildsOnPayline(
    const PimRow& wanted, StopIndexes& stops, SymbolSet wilds, bool keepsOneOff) {
    // The rate is taken from the normal table by the row's id, whichever table the wanted row
    // comes from. Without such a row, or with a rate of 0, the stops remain unchanged.
    const PimRow* row = _config.GetPayoutConfig(CoreLuckyMode::Normal)->FindById(wanted.Data->id);
    const float rate = row ? row->Payout->wildOnPaylinePossibility : 0;
    if (rate == 0)
        return;
    for (int reel = 0; reel < stops.size(); ++reel) {
        if (stops[reel] == kNone)
            continue;
        const auto isWild = [&](int other, int offset) {
            return wilds[Reel(other).GetSymbol(Reel(other).GetNeighborStopIndex(stops[other], offset))];
        };
        bool isOnLine = RollHelper::RollSingleResult(rate);
        if (keepsOneOff && reel == stops.size() - 1) {
            // Open reels count as wild here. If every filled reel, the last one included, already
            // has its wild on the line, the last one is told to move off it.
            bool areAllWild = true;
            for (int other = 0; other < stops.size(); ++other)
                areAllWild = areAllWild && (stops[other] == kNone || isWild(other, 0));
            isOnLine = isOnLine && !areAllWild;
        }
        const int below = Reel(reel).GetNeighborStopIndex(stops[reel], -1);
        const int above = Reel(reel).GetNeighborStopIndex(stops[reel], 1);
        // Both neighbours are looked up before the stop changes, because isWild reads the current
        // stop and would otherwise look from the new place.
        const bool isBelow = isWild(reel, -1), isAbove = isWild(reel, 1);
        // Moving to the stop below leaves the wild one place above the line. In the opposite case
        // the stop moves onto the neighbouring wild; if there is one on both sides, the one above
        // wins.
        if (!isOnLine && isWild(reel, 0))
            stops[reel] = below;
        if (isOnLine && isBelow)
            stops[reel] = below;
        if (isOnLine && isAbove)
            stops[reel] = above;
    }
}

// --- rows that count a symbol in the windows

StopIndexes PayoutBuilder::PayoutUnorderedHandler(
    const PimRow& row, const PerReel<CoreSymbol>& fixed, int reelCount, bool isOneLine) {
    // The row's first symbol must have its count tables from the constructor; for another symbol
    // the lists would be empty.
    const int symbol = row.Symbols[0];
    const auto table = [&](int reel) -> const CountTable& { return _countTables[reel][symbol]; };
    StopIndexes stops(reelCount, kNone);
    Reels once, rest; // reels that can show the symbol exactly once, and the others
    for (int reel = 0; reel < reelCount; ++reel) {
        if (reel < fixed.size() && fixed[reel])
            stops[reel] = fixed[reel].SymbolIndex();
        else
            (table(reel)[1].empty() ? rest : once).push_back(reel);
    }

    // -1 means that no count was assigned, which differs from an assigned 0, for which a stop is
    // drawn as well.
    PerReel<int> counts(reelCount, -1);
    int left = row.Data->count;
    while (left != 0 && !once.empty()) {
        // The last reel takes all that is left, up to the most that the tables cover.
        if (once.size() == 1) {
            counts[once[0]] = std::min(left, CoreDefine::UnorderSymbolCount);
            once.clear();
            break;
        }
        const int place = RollInt(_roller, static_cast<int>(once.size()));
        const int reel = once[place];
        InlineVector<int, CoreDefine::UnorderSymbolCount + 1> possible;
        for (int count = 0; count <= CoreDefine::UnorderSymbolCount; ++count) {
            if (!table(reel)[count].empty())
                possible.push_back(count);
        }
        // The count is spread so that the reels to come can still use it up. With 4 to place on
        // three reels that can show 0, 1 or 2, the first takes 2 and the others 1 each. With 2 to
        // place, the first may draw 0, and then the others take 1 each.
        const int reels = static_cast<int>(once.size());
        int count = 1;
        if (left < reels) {
            count = RollSingleElement(_roller, possible);
            // Counts above what is left are drawn again; after too many tries 1 is used, which is
            // possible on every reel in this list.
            for (int i = 0; count > left; ++i)
                count = i < kMostTries ? RollSingleElement(_roller, possible) : 1;
        } else if (left > reels) {
            // Searches from the largest count down. It always finds one, since these reels can
            // show the symbol once and more than one is left to place.
            count = *std::find_if(
                std::reverse_iterator(possible.end()),
                std::reverse_iterator(possible.begin()),
                [&](int most) { return most <= left; });
        }
        once.erase(once.begin() + place);
        counts[reel] = count;
        left -= count;
    }

    const auto rollFrom = [&](const std::vector<int>& list) {
        return list.empty() ? kNone : RollSingleElement(_roller, list);
    };
    for (int reel = 0; reel < reelCount; ++reel) {
        if (counts[reel] >= 0)
            stops[reel] = rollFrom(table(reel)[counts[reel]]);
    }
    // Done before the remaining reels get their stops, so that open reels are passed over and keep
    // out of the shift.
    if (isOneLine)
        PutWildsOnPayline(row, stops, _config.SymbolConfig.GetOfType(SymbolType::Wild), false);

    // The symbol must not show on the other reels.
    once.insert(once.end(), rest.begin(), rest.end());
    const SymbolSet bonusWilds = _config.SymbolConfig.GetOfType(SymbolType::BonusWild);
    // These are the reels that got no count and those that can't show the symbol exactly once.
    // Stops with a bonus wild on the line are drawn again; if there are no others, the last one
    // tried stays.
    for (const int reel : once) {
        std::vector<int> candidates = table(reel)[0];
        while (!candidates.empty()) {
            const int place = RollInt(_roller, static_cast<int>(candidates.size()));
            stops[reel] = candidates[place];
            if (!bonusWilds[Reel(reel).GetSymbol(stops[reel])])
                break;
            candidates.erase(candidates.begin() + place);
        }
    }
    std::ranges::replace(stops, kNone, 0); // reels that cannot show as many as the row wants
    if (isOneLine)
        AvoidOtherRows(row, stops);
    return stops;
}

// If the line pays another row by chance, one reel moves by a stop. That is not tested again.
void PayoutBuilder::AvoidOtherRows(const PimRow& row, StopIndexes& stops) {
    const PimRow* shown = _checker->CheckResult(stops, &row, CoreCheckMode::PayoutOnly).Payout;
    if (!shown || shown->Data->id == row.Data->id)
        return;
    const SymbolSet wilds = _config.SymbolConfig.GetOfType(SymbolType::Wild);
    // If the row needs all reels, the first reel with a wild on the line is moved, otherwise the
    // first one without.
    const bool isOnAllReels = row.Data->count == stops.size();
    for (int reel = 0; reel < stops.size(); ++reel) {
        const SingleReel& strip = Reel(reel);
        if (stops[reel] == kNone || wilds[strip.GetSymbol(stops[reel])] != isOnAllReels)
            continue;
        // Going down by one would bring the symbol two places below right next to the line. If
        // that is a wild, the reel goes up instead.
        const bool isWildBelow = wilds[strip.GetSymbol(strip.GetNeighborStopIndex(stops[reel], -2))];
        stops[reel] = strip.GetNeighborStopIndex(stops[reel], isOnAllReels || isWildBelow ? 1 : -1);
        return;
    }
}

// --- wilds

int PayoutBuilder::RollWild(const PimRow& row, int reel, bool isNeeded) {
    // Drawn before anything is looked at, so each call advances the generator once, even on a reel
    // without wilds.
    const float number = _roller.NextFloat();
    const std::span<const int> wilds = Reel(reel).WildSymbols();
    const std::span<const float> weights = row.ReelWild(reel);
    float sum = 0;
    int last = kNoSymbol;
    for (std::size_t i = 0; i < std::min(weights.size(), wilds.size()); ++i) {
        // The weights belong to the strip's wilds by position and are added up. With 0.2 and 0.3,
        // a number of 0.35 gives the second wild and 0.7 gives none, unless one is needed; then it
        // is the last with a weight above 0.
        sum += weights[i];
        if (number < sum)
            return wilds[i];
        if (weights[i] > 0)
            last = wilds[i];
    }
    return isNeeded ? last : kNoSymbol;
}

void PayoutBuilder::RollWilds(const Order& order, StopIndexes& stops, Reels reels) {
    const SymbolConfig& config = _config.SymbolConfig;
    const SymbolSet changeable = config.GetSevenBars() | config.GetOfType(SymbolType::Wild) |
        config.GetOfType(SymbolType::Wild7) | config.GetOfType(SymbolType::WildCherry);
    // The symbols before any replacement; they decide which reels may change at all.
    const PerReel<int> shown = _config.ReelConfig.GetSymbols(stops);
    const bool isLimited = order.Restriction && order.Restriction->CompareType == CompareType::LessEqual;
    const SymbolSet limited = isLimited ? order.Restriction->Set() : SymbolSet();
    std::erase_if(reels, [&](int reel) { return bool(order.Fixed[reel]); });
    // The order is shuffled because the limit may end the loop early; otherwise the first reels
    // would always be favoured.
    for (const int reel : RandomUtility::ShuffleList(_roller, std::move(reels))) {
        const auto isCounted = [&](int symbol) { return limited[symbol]; };
        // Counted anew for each reel, since a wild that was just placed may itself be one of the
        // limited symbols.
        if (isLimited &&
            std::ranges::count_if(_config.ReelConfig.GetSymbols(stops), isCounted) >=
                order.Restriction->Count)
            return;
        if (shown[reel] == kNoSymbol || !changeable[shown[reel]])
            continue;
        if (const int stop = RollSingleWild(order, stops, reel); stop != kNone)
            stops[reel] = stop;
    }
}

int PayoutBuilder::RollSingleWild(const Order& order, const StopIndexes& stops, int reel) {
    const SymbolConfig& config = _config.SymbolConfig;
    int wild = RollWild(order.Row, reel);
    // A bar never becomes a wild that stands for sevens only.
    const SymbolType replaced = config.GetSymbolType(Reel(reel).GetSymbol(stops[reel]));
    if (replaced == SymbolType::Bar || replaced == SymbolType::SevenBar) {
        // If only such wilds keep coming up, the reel keeps its symbol.
        for (int i = 0; wild != kNoSymbol && config.GetSymbolType(wild) == SymbolType::Wild7; ++i)
            wild = i < kMostTries ? RollWild(order.Row, reel) : kNoSymbol;
    }
    const bool slides = order.Type == SpinResultType::NearHit && _config.BasicConfig.HasSlide;
    if (wild == kNoSymbol || (slides && config.GetSliding()[wild]))
        return kNone;
    // With just this wild to choose from, a result of kNone means that each of its stops on the
    // strip would show an earlier row, or that it has none. RollWilds then leaves the reel as it
    // was.
    Symbols symbols{wild};
    return RollSingleStopIndex(order.Row, stops, reel, symbols);
}
