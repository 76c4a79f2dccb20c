/*
 * Turns the reels by their odds and takes what the lines then show, unless a jackpot or a forced
 * win is due: then the stops are built backwards from a payout row. Once the stops are set, bonus
 * bets get their ratios, the lines are checked and the win ratio is filled in. Pay for a full
 * screen of bonus bets is added last, on top of that ratio. IsMultiRowMachine decides throughout
 * whether reels are single cells under masks or strips seen through a window.
 */
#include "core/spin/CoreMultiLineSymbolProbGenerator.h"

#include "core/features/JackpotWinManager.h"
#include "core/spin/CoreMachine.h"
#include "core/spin/CoreMultiLineChecker.h"
#include "core/spin/SmallGameConfigs.h"
#include "framework/LogUtility.h"
#include "utility/RandomUtility.h"

namespace {

// Counts the repeats after the first draw, so there are at most four draws.
constexpr int kMaxRollCountToAvoidJackpot = 3;

} // namespace

CoreMultiLineSymbolProbGenerator::CoreMultiLineSymbolProbGenerator(CoreMachine& machine)
    : CoreMultiLineBaseGenerator(machine), _builder(_config, nullptr, _roller) {}

std::shared_ptr<CoreSpinResult> CoreMultiLineSymbolProbGenerator::RollGeneralSpinResult(const Input& input) {
    auto result = std::make_shared<CoreSpinResult>(SpinResultType::None, _machine, input);
    result->SetStopIndexes(RollStops(*input, result->IsJackpotWin));
    const bool hasSingleCells = _config.BasicConfig.IsMultiRowMachine;
    if (hasSingleCells)
        RollBonusBets(*result);
    SetCheckResult(*result, CheckResult(result->Stops));
    if (hasSingleCells) {
        const auto& lines = result->MultiLineCheckResult->LineWins;
        result->IsJackpotWin = IsResultJackpotWin(*result->MultiLineCheckResult);
        // The row is found by its id in the table of the current mode, so an id that a line can
        // win must exist there too. The first winning line decides.
        if (!lines.empty())
            result->SetRow(*_config.GetPayoutConfig(_mode)->FindById(lines[0].Payout->id));
    }
    result->FillMultiLineWinRatio();
    result->FillFinalCoreSymbol();
    if (hasSingleCells)
        PayBonusBets(*result);
    result->SetJackpotWinMultiline();
    return result;
}

void CoreMultiLineSymbolProbGenerator::RollBonusBets(CoreSpinResult& result) {
    const auto* config = _config.GetSmallGameConfig<NinelineReSpinConfig>(SmallGameState::NinelineReSpin);
    // Each bonus bet draws its own ratio. The drawn index is used for BonusBetRatio, so the odds
    // and the ratios must be listed in the same order.
    for (CoreSymbol& symbol : result.SymbolList) {
        if (config && symbol.Data->symbolType == SymbolType::BonusBet)
            symbol.BetRatio = config->BonusBetRatio[config->BetRollHelper.RollAnyIndex(_roller)];
    }
}

// A screen full of bonus bets pays them all.
void CoreMultiLineSymbolProbGenerator::PayBonusBets(CoreSpinResult& result) {
    float sum = 0;
    for (const CoreSymbol& symbol : result.SymbolList) {
        // One cell without a ratio ends it before the result is touched. Nine cells of 2 add 18 to
        // the win ratio.
        if (!(symbol.BetRatio > 0))
            return;
        sum += symbol.BetRatio;
    }
    result.WinRatio += sum;
    result.Type = SpinResultType::Win;
    result.RefreshNormalWinType();
}

StopIndexes CoreMultiLineSymbolProbGenerator::RollStops(const CoreSpinInput& input, bool& isJackpot) {
    JackpotWinManager& jackpots = JackpotWinManager::Instance();
    // The indexes for jackpots and forced wins both point into the Normal table, whatever the mode
    // of the spin.
    const PayoutConfig& payouts = *_config.GetPayoutConfig(CoreLuckyMode::Normal);
    std::string type;
    isJackpot = jackpots.CheckJackpotWin(_machine.RoundRoller(), type, _machine, input);
    if (isJackpot) {
        const int index = jackpots.GetJackpotPayoutData(type, payouts, _config, input);
        if (index >= 0)
            return ConstructMultiLineResultFromPayoutData(payouts.Rows()[index]);
        // The jackpot is won all the same, whatever the reels show.
        CoreDebugUtility::LogError("Try to roll jackpot but no jackpot payout is available");
        // Takes the flag of the redraw, so that a screen without a jackpot can't clear isJackpot.
        bool isShown = false;
        return RollGeneralStopIndexes(input, isShown);
    }
    // Comes after the jackpot check, so a jackpot leaves the forced win pending for a later spin.
    if (_forceWinManager.ShouldForceWin(_mode)) {
        _forceWinManager.ClearForceWinFlag();
        return ConstructMultiLineResultFromPayoutData(payouts.Rows()[_forceWinManager.ForceWinPayoutIndex()]);
    }
    return RollGeneralStopIndexes(input, isJackpot);
}

// Jackpots that show by chance are drawn again, a few times.
StopIndexes
CoreMultiLineSymbolProbGenerator::RollGeneralStopIndexes(const CoreSpinInput& input, bool& isJackpot) {
    // Machines with nine reels keep their first draw.
    int tries = _config.BasicConfig.ReelCount == 9 ? 0 : kMaxRollCountToAvoidJackpot;
    for (;; --tries) {
        const StopIndexes stops = RollStopIndexes(input.IsUseSmallGameProb);
        isJackpot = _config.BasicConfig.IsJackpot && IsResultJackpotWin(CheckResult(stops));
        // Once the tries are used up, a jackpot that still shows stands and is reported through
        // isJackpot.
        if (!isJackpot || tries == 0)
            return stops;
    }
}

StopIndexes CoreMultiLineSymbolProbGenerator::ConstructMultiLineResultFromPayoutData(const PimRow& row) {
    if (_config.BasicConfig.IsMultiRowMachine)
        return ConstructGridResultFromPayoutData(row);
    StopIndexes stops = ConstructSingleLineResultFromPayoutData(row);
    // The row was built for the middle of the window. Each reel is moved against the offset of the
    // line, by -1 for an offset of 1, so that its symbol comes to lie on the line.
    const PaylineConfig::Line& line = RollPayline();
    // Rows that count in the window are on every line already, and a reel that moves could lose them.
    for (int reel = 0; reel < stops.size() && !row.IsUnordered(); ++reel)
        stops[reel] =
            _config.ReelConfig.GetSingleReel(reel).GetNeighborStopIndex(stops[reel], -line.Offsets[reel]);
    return stops;
}

// The row stands on the cells of a line; the others turn by their own odds.
StopIndexes CoreMultiLineSymbolProbGenerator::ConstructGridResultFromPayoutData(const PimRow& row) {
    const PaylineConfig::Line& line = RollPayline();
    StopIndexes stops = RollStopIndexes(false);
    std::size_t place = 0;
    for (int cell = 0; cell < stops.size(); ++cell) {
        if (line.Offsets[cell] != 1)
            continue;
        // Rows of one symbol show it on the whole line.
        const int symbol = row.Symbols[std::min(place++, row.Symbols.size() - 1)];
        // If no stop is found for the symbol, the cell keeps the one it rolled, and the row may
        // then be incomplete.
        const int stop = _builder.RollStopIndex(cell, symbol);
        stops[cell] = stop == CoreDefine::InvalidIndex ? stops[cell] : stop;
    }
    return stops;
}

// Draws among the paying lines only, so a row built on one counts as a win and not as a near hit.
const PaylineConfig::Line& CoreMultiLineSymbolProbGenerator::RollPayline() {
    return RandomUtility::RollSingleElement(_roller, _config.PaylineConfig()->PaylineList());
}

StopIndexes CoreMultiLineSymbolProbGenerator::ConstructSingleLineResultFromPayoutData(const PimRow& row) {
    const int reels = _config.BasicConfig.ReelCount;
    if (row.Data->payoutType == PayoutType::UnOrdered)
        return _builder.PayoutUnorderedHandler(row, {}, reels, false);
    StopIndexes stops(reels, 0);
    // Rows that are neither unordered nor ordered leave each reel at stop 0.
    if (row.Data->payoutType != PayoutType::Ordered)
        return stops;
    // Reels beyond the symbols of the row stay at 0, as do those for which a negative index comes
    // back. Three symbols on five reels leave the last two there.
    for (int reel = 0; reel < reels && reel < std::ssize(row.Symbols); ++reel)
        stops[reel] = std::max(0, _builder.RollStopIndex(reel, row.Symbols[reel]));
    return stops;
}

// The redraws and the final result share this check, so both judge the same stops alike.
CoreMultiLineCheckResult CoreMultiLineSymbolProbGenerator::CheckResult(const StopIndexes& stops) const {
    const CoreMultiLineChecker& checker = *_machine.MultiLineChecker();
    return _config.BasicConfig.IsMultiRowMachine ? checker.CheckNineLineResultWithStopIndexes(stops)
                                                 : checker.CheckResultWithStopIndexes(stops);
}

// One winning line whose payout names a jackpot type is enough; near hits don't count.
bool CoreMultiLineSymbolProbGenerator::IsResultJackpotWin(const CoreMultiLineCheckResult& check) const {
    return _config.BasicConfig.IsJackpot && std::ranges::any_of(check.LineWins, [](const auto& line) {
               return !line.Payout->jackpotType.empty();
           });
}
