/*
 * Runs the steps that each spin shares: the lucky mode is chosen, the derived generator draws the
 * result, then bet, mode and symbol lists are filled in and the force-win manager is fed.
 */
#include "core/spin/CoreMultiLineBaseGenerator.h"

#include "core/features/RTPCtrlManager.h"
#include "core/spin/CoreMachine.h"

CoreMultiLineBaseGenerator::CoreMultiLineBaseGenerator(CoreMachine& machine)
    : _machine(machine), _config(machine.Config()), _roller(machine.Roller()), _forceWinManager(_config) {}

std::shared_ptr<CoreSpinResult> CoreMultiLineBaseGenerator::Roll(const Input& input) {
    // Must come before the draw, because derived generators pick their odds by _mode.
    _mode = RTPCtrlManager::Instance().CalculateLuckyMode(input->BetAmount, _machine.RoundRoller());
    Result result = RollGeneralSpinResult(input);
    result->FeedBetAndWinAmount(input->BetAmount);
    result->LuckyMode = _mode;
    result->RefreshWinSymbolFlagsList();
    result->FillNonPayoutLineSymbolList();
    // Comes last, so the manager gets the result with its win amount and lists already filled.
    _forceWinManager.FeedSpinResult(*result);
    return result;
}

StopIndexes CoreMultiLineBaseGenerator::RollStopIndexes(bool useSmallGameProb) {
    StopIndexes stops;
    for (int reel = 0; reel < _config.BasicConfig.ReelCount; ++reel) {
        const SingleReel& strip = _config.ReelConfig.GetSingleReel(reel);
        const RollHelper& roller = RTPCtrlManager::Instance().GetReelRollHelper(strip, useSmallGameProb);
        stops.push_back(roller.RollAnyIndex(_roller));
    }
    return stops;
}

// Takes the check by value and moves it, so the result becomes its sole owner.
void CoreMultiLineBaseGenerator::SetCheckResult(CoreSpinResult& result, CoreMultiLineCheckResult check) {
    result.MultiLineCheckResult = std::make_unique<CoreMultiLineCheckResult>(std::move(check));
}
