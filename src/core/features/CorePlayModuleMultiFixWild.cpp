/*
 * Plays the game of held reels on machines with several rows. The trigger test and IsOver share
 * one look at the blanks of the held reels, so a game that would end at once isn't started.
 * SpinHandler turns the base class's reel list into held stops on the input.
 */
#include "core/features/CorePlayModuleMultiFixWild.h"

#include <bitset>

namespace {

// Two held reels whose blanks lie in all three rows block the others.
bool CannotWinInNextSpin(const CoreSpinResult& result, const std::vector<int>& heldReels) {
    if (heldReels.size() != 2)
        return false;
    std::bitset<CoreDefine::PaylineHorizonCount> blankRows;
    for (const int reel : heldReels) {
        const std::vector<CoreSymbol>& cells = result.ReelSymbolList[reel];
        for (std::size_t row = 0; row < cells.size(); ++row) {
            if (IsMatchSymbolType(cells[row].Data->symbolType, SymbolType::Blank))
                blankRows.set(row);
        }
    }
    // Neighbouring reels also need a blank in the centre of reel 1. With reels 0 and 1 held,
    // blanks in rows 0 and 2 of reel 0 and row 1 of reel 1 block; the other way round they don't.
    const bool areOuter = heldReels == std::vector{0, 2};
    return blankRows.all() && (areOuter || result.ReelSymbolList[1][1].Data->name == "Blank");
}

} // namespace

bool CorePlayModuleMultiFixWild::CheckTriggerMultiFixWild(
    CoreMachine& machine, const CoreSpinResult& result) {
    const std::vector<int> reels = CorePlayModuleHelper::FindFixWildReels(result);
    // With all reels held, nothing would be left to spin.
    return !reels.empty() && std::ssize(reels) < machine.Config().BasicConfig.ReelCount &&
        !CannotWinInNextSpin(result, reels);
}

std::shared_ptr<CoreSpinResult>
CorePlayModuleMultiFixWild::SpinHandler(const std::shared_ptr<CoreSpinInput>& input) {
    const StopIndexes& shown = _coreMachine.SpinResult()->Stops;
    auto data = std::make_shared<CoreMultiFixWildSpinData>();
    data->HeldStops.assign(shown.size(), CoreDefine::InvalidIndex);
    for (const int reel : FixReelIndexList())
        data->HeldStops[reel] = shown[reel];
    input->MultiFixWildSpinData = std::move(data);
    return CorePlayModule::SpinHandler(input);
}

bool CorePlayModuleMultiFixWild::IsOver(
    const CoreSpinResult& result, const std::vector<int>& wildReels) const {
    return CorePlayModuleFixWild::IsOver(result, wildReels) || CannotWinInNextSpin(result, wildReels);
}
