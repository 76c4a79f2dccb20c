#include "core/spin/CoreMultiLineSymbolProbGenerator.h"

#include "core/features/JackpotWinManager.h"
#include "core/spin/CoreMachine.h"
#include "core/spin/CoreMultiLineChecker.h"
#include "core/spin/SmallGameConfigs.h"
#include "utility/RandomUtility.h"

namespace {

constexpr int kMaxRollCountToAvoidJackpot = 3;

} // namespace

CoreMultiLineSymbolProbGenerator::CoreMultiLineSymbolProbGenerator(CoreMachine& machine)
    : CoreMultiLineBaseGenerator(machine), _builder(_config, nullptr, _roller) {}

std::shared_ptr<CoreSpinResult> CoreMultiLineSymbolProbGenerator::RollGeneralSpinResult(const Input& input) {
    auto result = std::make_shared<CoreSpinResult>(SpinResultType::None, _machine, input);
    const StopIndexes stops = RollStops(*input, result->IsJackpotWin);
    result->SetStopIndexes(stops);
    const bool hasSingleCells = _config.BasicConfig.IsMultiRowMachine;
    if (hasSingleCells) {
        RollBonusBets(*result);
        SetCheckResult(*result, _machine.MultiLineChecker()->CheckNineLineResultWithStopIndexes(stops));
        result->IsJackpotWin = IsResultJackpotWin(stops);
    } else {
        SetCheckResult(*result, _machine.MultiLineChecker()->CheckResultWithStopIndexes(stops));
    }
    result->FillMultiLineWinRatio();
    result->FillFinalCoreSymbol();
    if (hasSingleCells) {
        // A screen full of bonus bets pays them all.
        float sum = 0;
        int count = 0;
        for (const CoreSymbol& symbol : result->SymbolList) {
            sum += symbol.BetRatio;
            count += symbol.BetRatio > 0;
        }
        if (count == _config.BasicConfig.ReelCount)
            result->WinRatio += sum;
    }
    result->SetJackpotWinMultiline();
    return result;
}

void CoreMultiLineSymbolProbGenerator::RollBonusBets(CoreSpinResult& result) {
    const auto* config = _config.GetSmallGameConfig<NinelineReSpinConfig>(SmallGameState::NinelineReSpin);
    for (CoreSymbol& symbol : result.SymbolList) {
        if (config && symbol.Data->symbolType == SymbolType::BonusBet)
            symbol.BetRatio = config->BonusBetRatio[config->BetRollHelper().RollAnyIndex(_roller)];
    }
}

StopIndexes CoreMultiLineSymbolProbGenerator::RollStops(const CoreSpinInput& input, bool& isJackpot) {
    JackpotWinManager& jackpots = JackpotWinManager::Instance();
    const PayoutConfig& payouts = *_config.GetPayoutConfig(CoreLuckyMode::Normal);
    std::string type;
    isJackpot = jackpots.CheckJackpotWin(_roller, type, _machine, input);
    if (isJackpot) {
        const int index = jackpots.GetJackpotPayoutData(type, payouts, _config, input);
        return index >= 0 ? ConstructMultiLineResultFromPayoutData(payouts.Rows()[index])
                          : RollGeneralStopIndexes(input, isJackpot);
    }
    if (_forceWinManager.ShouldForceWin(_mode)) {
        _forceWinManager.ClearForceWinFlag();
        return ConstructMultiLineResultFromPayoutData(payouts.Rows()[_forceWinManager.ForceWinPayoutIndex()]);
    }
    return RollGeneralStopIndexes(input, isJackpot);
}

// Jackpots that show by chance are drawn again, a few times.
StopIndexes
CoreMultiLineSymbolProbGenerator::RollGeneralStopIndexes(const CoreSpinInput& input, bool& isJackpot) {
    int tries = _config.BasicConfig.ReelCount == 9 ? 0 : kMaxRollCountToAvoidJackpot;
    for (;; --tries) {
        const StopIndexes stops = RollStopIndexes(input.IsUseSmallGameProb);
        isJackpot = IsResultJackpotWin(stops);
        if (!isJackpot || tries == 0)
            return stops;
    }
}

StopIndexes CoreMultiLineSymbolProbGenerator::ConstructMultiLineResultFromPayoutData(const PimRow& row) {
    const StopIndexes stops = ConstructSingleLineResultFromPayoutData(row);
    const PaylineConfig::Line& line =
        RandomUtility::RollSingleElement(_roller, _config.PaylineConfig()->PaylineList());
    if (_config.BasicConfig.IsMultiRowMachine) {
        // The row stands on the cells of the line; elsewhere the reels turn by their own odds.
        StopIndexes cells = RollStopIndexes(false);
        int place = 0;
        for (int cell = 0; cell < cells.size(); ++cell) {
            if (line.Offsets[cell] == 1 && place < std::ssize(row.Symbols))
                cells[cell] = _builder.RollStopIndex(cell, row.Symbols[place++]);
        }
        return cells;
    }
    StopIndexes moved;
    for (int reel = 0; reel < stops.size(); ++reel)
        moved.push_back(
            _config.ReelConfig.GetSingleReel(reel).GetNeighborStopIndex(stops[reel], -line.Offsets[reel]));
    return moved;
}

StopIndexes CoreMultiLineSymbolProbGenerator::ConstructSingleLineResultFromPayoutData(const PimRow& row) {
    const int reels = _config.BasicConfig.ReelCount;
    if (row.Data->payoutType == PayoutType::UnOrdered)
        return _builder.PayoutUnorderedHandler(row, {}, reels, false);
    StopIndexes stops(reels, 0);
    if (row.Data->payoutType != PayoutType::Ordered || _config.BasicConfig.IsMultiRowMachine)
        return stops;
    for (int reel = 0; reel < reels && reel < std::ssize(row.Symbols); ++reel)
        stops[reel] = std::max(0, _builder.RollStopIndex(reel, row.Symbols[reel]));
    return stops;
}

CoreMultiLineCheckResult CoreMultiLineSymbolProbGenerator::CheckResult(const StopIndexes& stops) const {
    const CoreMultiLineChecker& checker = *_machine.MultiLineChecker();
    return _config.BasicConfig.ReelCount == 9 ? checker.CheckNineLineResultWithStopIndexes(stops)
                                              : checker.CheckResultWithStopIndexes(stops);
}

bool CoreMultiLineSymbolProbGenerator::IsResultJackpotWin(const StopIndexes& stops) const {
    return _config.BasicConfig.IsJackpot &&
        std::ranges::any_of(CheckResult(stops).LineWins, [](const MultiLineMatchInfo& line) {
               return !line.Payout->jackpotType.empty();
           });
}
