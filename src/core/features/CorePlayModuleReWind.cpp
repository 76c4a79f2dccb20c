/*
 * Repeats a win for as long as rolls against its payout row succeed: the first roll starts the
 * game, and one after each replay, indexed by _respinCount, decides whether it goes on.
 */
#include "core/features/CorePlayModuleReWind.h"

#include "utility/ListUtility.h"

namespace {

// Turns beyond the list are as likely as its last one.
bool RollRewind(CoreMachine& machine, const CoreSpinResult& result, std::size_t turn) {
    // With {0.5, 0.25}, turn 0 has a chance of 0.5 and turn 3 one of 0.25.
    const std::vector<float>& hits = result.Payout()->rewindHits;
    return machine.Roller().NextFloat() < ListUtility::GetOrLast(hits, turn);
}

} // namespace

bool CorePlayModuleReWind::CheckTriggerRewind(CoreMachine& machine, const CoreSpinResult& result) {
    // The type is tested first, so spins that don't win draw no number.
    return result.Type == SpinResultType::Win && RollRewind(machine, result, 0);
}

std::shared_ptr<CoreSpinResult>
CorePlayModuleReWind::SpinHandler(const std::shared_ptr<CoreSpinInput>& input) {
    const CoreSpinResult& last = *_coreMachine.SpinResult();
    auto result = std::make_shared<CoreSpinResult>(last.Type, _coreMachine, input);
    result->Copy(last);
    result->IsReversedSpin = true;
    result->SpinDirList.assign(result->SpinDirList.size(), SpinDirection::Up);
    return result;
}

void CorePlayModuleReWind::CheckSwitchSmallGameStateFront(CoreSpinResult& result) {
    if (result.Type == SpinResultType::Win && !RollRewind(_coreMachine, result, _respinCount))
        _coreMachine.ChangeSmallGameState(SmallGameState::None);
}
