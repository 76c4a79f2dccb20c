/*
 * Decides when the TapBox game starts and ends. The trigger test depends on the puzzle type, and
 * Enter keeps the winning row and its symbols on machines that trigger by payout. The game lasts
 * for a single check, which returns the machine to SmallGameState::None at the moment that
 * PrizeMoment has chosen.
 */
#include "core/features/CorePlayModuleTapBox.h"

#include "core/spin/SmallGameConfigs.h"

CorePlayModuleTapBox::CorePlayModuleTapBox(CoreMachine& machine, ICoreGenerator& generator)
    : CorePlayModule(SmallGameState::TapBox, machine, generator, PrizeMoment(machine.Config().BasicConfig)) {}

// Runs before the base class is constructed, so it may use only its argument, not members.
SmallGameMomentType CorePlayModuleTapBox::PrizeMoment(const BasicConfig& basic) {
    return basic.TapBoxPuzzleType == TapBoxPuzzleType::PuzzleTapBox ? SmallGameMomentType::Behind
                                                                    : SmallGameMomentType::Front;
}

bool CorePlayModuleTapBox::CheckTriggerTapBox(CoreMachine& machine, const CoreSpinResult& result) {
    const auto isBonus = [](const CoreSymbol& symbol) {
        return IsMatchSymbolType(symbol.Data->symbolType, SymbolType::Bonus);
    };
    switch (machine.Config().BasicConfig.TapBoxPuzzleType) {
    case TapBoxPuzzleType::PuzzleTapScroll:
        return std::ranges::any_of(result.SymbolList, isBonus);
    case TapBoxPuzzleType::PuzzleLuckyDucky:
    case TapBoxPuzzleType::PuzzleMoneyBags: {
        // The symbols don't matter here. Each call draws a number, so asking twice would give two
        // chances.
        const SmallGameTriggerConfig& chances = *machine.Config().SmallGameTriggerConfig();
        return machine.Roller().NextFloat() < (result.LuckyMode == CoreLuckyMode::LongLucky
                                                   ? chances.LuckySpinTriggerPossibility
                                                   : chances.SpinTriggerPossibility);
    }
    case TapBoxPuzzleType::None:
    case TapBoxPuzzleType::PuzzleTapBox:
    case TapBoxPuzzleType::PuzzleTapChip:
        break;
    }
    // Every symbol on the line has to be a bonus, where PuzzleTapScroll needs just one.
    return std::ranges::all_of(result.SymbolList, isBonus);
}

void CorePlayModuleTapBox::Enter() {
    if (_machineConfig.BasicConfig.TriggerType != TriggerType::Payout)
        return;
    const CoreSpinResult& result = *_coreMachine.SpinResult();
    _triggerPayoutData = result.Payout();
    _triggerSymbols = CorePlayModuleHelper::GetTriggerSymbols(result, _triggerPayoutData);
}

void CorePlayModuleTapBox::CheckSwitchSmallGameStateFront(CoreSpinResult&) {
    _coreMachine.ChangeSmallGameState(SmallGameState::None);
}

void CorePlayModuleTapBox::CheckSwitchSmallGameStateBehind(CoreSpinResult& result) {
    // Saved first, since the next call sets the state to None.
    _coreMachine.SaveLastSmallGameState();
    CheckSwitchSmallGameStateFront(result);
}
