/*
 * Builds the list of bonus games for a machine and hands out the triggered ones in order, each
 * with its rounds calculated. Resetting the cursor allows a second pass in the same spin, while
 * the list of played states keeps a game from starting twice. EnterMachine has to come first
 * because it fills the list.
 */
#include "core/features/CoreSmallGameController.h"

#include "core/features/SmallGames.h"

void CoreSmallGameController::EnterMachine(CoreMachine& machine) {
    GenCoreSmallGameDic(machine.Config().BasicConfig);
    for (const auto& core : _coreSmallGameDic)
        core->Init(machine);
    // Also drops the pointer to the last played game, which belonged to the list that has just
    // been replaced.
    EndRound();
}

void CoreSmallGameController::GenCoreSmallGameDic(const BasicConfig& basic) {
    _coreSmallGameDic.clear();
    for (const SmallGame& game : AllSmallGames()) {
        // A game's own offer check replaces the question to the machine's config; it is not an
        // additional condition.
        if (game.Core && (game.IsOffered ? game.IsOffered(basic) : basic.HasSmallGame(game.State)))
            _coreSmallGameDic.push_back(game.Core());
    }
}

void CoreSmallGameController::EndRound() {
    _playedSmallGameList.clear();
    _resultOfGame = nullptr;
    _playedSmallGame = nullptr;
    _isPlaying = false;
    ResetInterator();
}

CoreSmallGameBase* CoreSmallGameController::TryNextSmallGameStage(CoreMachine& machine) {
    while (_smallGameInterator < _coreSmallGameDic.size()) {
        CoreSmallGameBase& core = *_coreSmallGameDic[_smallGameInterator++];
        const SmallGameState state = core.SmallGameState;
        if (std::ranges::count(_playedSmallGameList, state) > 0 || !core.CheckTriggerSmallGame(machine))
            continue;
        const std::shared_ptr<CoreSpinResult> result = machine.SpinResult();
        result->TrigSmallGame(state);
        // After a game that was played out, the next one calculates from the reels which that game
        // left. The trigger is still noted on the spin's own result.
        if (_resultOfGame)
            machine.SetSpinResult(_resultOfGame);
        core.CalculateAllRoundResult(machine, result->BetAmount);
        machine.SetSpinResult(result); // rounds that are spins have left theirs
        _playedSmallGameList.push_back(state);
        _isPlaying = true;
        _playedSmallGame = &core;
        return &core;
    }
    _isPlaying = false;
    return nullptr;
}

void CoreSmallGameController::CheckSwitchSmallGameState(CoreMachine& machine, SmallGameMomentType moment) {
    machine.CheckSwitchSmallGameState(_resultOfGame ? *_resultOfGame : *machine.SpinResult(), moment);
}

std::optional<MachineTestIndieGameResult>
CoreSmallGameController::PlayOut(CoreMachine& machine, CoreSmallGameBase& core) {
    const std::shared_ptr<CoreSpinResult> result = machine.SpinResult();
    auto played = core.SimulateUserPlay(machine, result->NormalizedBetAmount());
    // Has to be read before the spin's own result is put back.
    if (played)
        _resultOfGame = machine.SpinResult();
    machine.SetSpinResult(result);
    if (played && !core.IsEndLeftToNextSpin())
        CheckSwitchSmallGameState(machine, core.PrizeMoment());
    return played;
}
