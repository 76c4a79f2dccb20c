/*
 * Looks for a payout row with wheels in a spin result and leaves the wheel state when there is
 * none. The trigger check and the refresh use the same lookup, so the row that starts or prolongs
 * the state is also the one that is stored, along with its symbols.
 */
#include "core/features/CorePlayModuleWheel.h"

namespace {

// An empty first name counts as no wheels, whatever names follow it.
bool HasWheelNames(const PayoutData* row) {
    return row && !row->wheelNames.empty() && !row->wheelNames.front().empty();
}

} // namespace

const PayoutData* CorePlayModuleWheel::GetTriggeredWheelPayoutData(const CoreSpinResult& result) {
    if (result.Type != SpinResultType::Win)
        return nullptr;
    if (!result.MultiLineCheckResult)
        return HasWheelNames(result.Payout()) ? result.Payout() : nullptr;
    // The helper accepts null, so lines without a payout row are simply passed over.
    const auto& lines = result.MultiLineCheckResult->LineWins;
    const auto line = std::ranges::find_if(lines, HasWheelNames, &MultiLineMatchInfo::Payout);
    return line == lines.end() ? nullptr : line->Payout;
}

// Only payout rows can prolong the state, so that other machines leave it before they spin.
void CorePlayModuleWheel::TryStartRound() {
    if (_machineConfig.BasicConfig.TriggerType != TriggerType::Payout)
        _coreMachine.ChangeSmallGameState(SmallGameState::None);
}

void CorePlayModuleWheel::CheckSwitchSmallGameStateFront(CoreSpinResult& result) {
    if (CheckTriggerWheel(_coreMachine, result))
        RefreshTriggerInfo(result);
    else
        _coreMachine.ChangeSmallGameState(SmallGameState::None);
}

void CorePlayModuleWheel::RefreshTriggerInfo(const CoreSpinResult& result) {
    _triggerPayoutData = GetTriggeredWheelPayoutData(result);
    _triggerSymbols = CorePlayModuleHelper::GetTriggerSymbols(result, _triggerPayoutData);
}
