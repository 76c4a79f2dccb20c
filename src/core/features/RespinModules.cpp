/*
 * Plays runs of respins and decides what starts them, ends them or follows them. Enter prepares
 * the data that SpinHandler attaches to the input of each respin, so it has to come first; the
 * derived modules call that handler and then adjust its result. A result that isn't a win takes
 * the machine out of its small game state. The two bonus modules at the end instead choose a
 * follow-up state by asking the table of small games.
 */
#include "core/features/RespinModules.h"

#include "core/features/RTPCtrlManager.h"
#include "core/features/SmallGames.h"
#include "core/spin/SmallGameConfigs.h"

// The machine's config must have an entry for this state and must outlive the module, which keeps
// a reference to it.
CorePlayModuleOfWinningRun::CorePlayModuleOfWinningRun(
    SmallGameState state, CoreMachine& machine, ICoreGenerator& generator)
    : CorePlayModule(state, machine, generator, SmallGameMomentType::Front),
      _runConfig(*machine.Config().GetSmallGameConfig<WinningRunConfig>(state)) {}

// The mode is read once here, so a run keeps its hits even if the mode changes before it ends.
// Only LongLucky selects the lucky ones.
void CorePlayModuleOfWinningRun::Enter() {
    const bool isLucky = RTPCtrlManager::Instance().GetCurrentLuckyMode() == CoreLuckyMode::LongLucky;
    // The spin before the run may have no payout; the run then starts with an empty list of stop
    // probabilities.
    const PayoutData* payout = _coreMachine.SpinResult()->Payout();
    _freeSpinData = std::make_shared<CoreFreeSpinData>(
        isLucky ? _runConfig.LongLuckyFreeSpinHits : _runConfig.FreeSpinHits,
        payout ? payout->freeSpinStopProbs : std::vector<float>(),
        0);
}

// Resets the count as well, so that RespinsNum() is 0 between runs.
void CorePlayModuleOfWinningRun::Exit() {
    _freeSpinData = nullptr;
    _respinsNum = 0;
}

std::shared_ptr<CoreSpinResult>
CorePlayModuleOfWinningRun::SpinHandler(const std::shared_ptr<CoreSpinInput>& input) {
    // All spins of a run share one data object, so the count has to be brought up to date before
    // the base class plays the spin.
    _freeSpinData->RespinCount = _respinsNum;
    input->FreeSpinData = _freeSpinData;
    auto result = CorePlayModule::SpinHandler(input);
    result->SymbolListBefore = input->SymbolListBefore;
    return result;
}

void CorePlayModuleOfWinningRun::CheckSwitchSmallGameStateFront(CoreSpinResult& result) {
    if (result.Type != SpinResultType::Win)
        _coreMachine.ChangeSmallGameState(SmallGameState::None);
}

CorePlayModuleReSpin::CorePlayModuleReSpin(CoreMachine& machine, ICoreGenerator& generator)
    : CorePlayModuleOfWinningRun(SmallGameState::ReSpinRatio, machine, generator),
      _reSpinConfig(*machine.Config().GetSmallGameConfig<ReSpinConfig>(SmallGameState::ReSpinRatio)) {}

// The ratio depends on how many respins the run has had, and is applied only after the run's own
// handler has produced the result.
std::shared_ptr<CoreSpinResult>
CorePlayModuleReSpin::SpinHandler(const std::shared_ptr<CoreSpinInput>& input) {
    auto result = CorePlayModuleOfWinningRun::SpinHandler(input);
    _ratio = _reSpinConfig.GetFreeSpinBasicRatioByTime(RespinsNum());
    result->RefreshWinRatio(static_cast<float>(_ratio));
    // Takes the ratio out of the win again: 600 at a ratio of 3 gives 200. A ratio of 0 gives 0,
    // as it can't be divided by.
    _winNumWithoutRatio = _ratio == 0 ? 0 : result->WinAmount / _ratio;
    return result;
}

CorePlayModuleRandomSpin::CorePlayModuleRandomSpin(CoreMachine& machine, ICoreGenerator& generator)
    : CorePlayModuleOfWinningRun(SmallGameState::RandomSpin, machine, generator),
      _randomSpinConfig(*machine.Config().GetSmallGameConfig<RandomSpinConfig>(SmallGameState::RandomSpin)) {}

bool CorePlayModuleRandomSpin::CheckTriggerRandomSpin(CoreMachine& machine, const CoreSpinResult& result) {
    // Leaving before the draw means that a spin without a win takes no number from the machine's
    // generator.
    if (result.Type != SpinResultType::Win)
        return false;
    const auto& config = *machine.Config().GetSmallGameConfig<RandomSpinConfig>(SmallGameState::RandomSpin);
    const bool isLucky = result.LuckyMode == CoreLuckyMode::LongLucky;
    return machine.Roller().NextFloat() <
        (isLucky ? config.LuckyFreeSpinEnterPossibility : config.FreeSpinEnterPossibility);
}

std::shared_ptr<CoreSpinResult>
CorePlayModuleRandomSpin::SpinHandler(const std::shared_ptr<CoreSpinInput>& input) {
    auto result = CorePlayModuleOfWinningRun::SpinHandler(input);
    const std::vector<int>& directions = _randomSpinConfig.ReelSpinDirs;
    // The configured directions apply only if there is one for each reel; otherwise the result
    // keeps those it has. On three reels, 0, 1, 0 gives Down, Up, Down.
    if (std::ssize(directions) == result->SpinDirList.size()) {
        for (int reel = 0; reel < result->SpinDirList.size(); ++reel)
            result->SpinDirList[reel] = directions[reel] ? SpinDirection::Up : SpinDirection::Down;
    }
    return result;
}

bool CorePlayModuleNinelineReSpin::CheckTriggerNinelineReSpin(
    CoreMachine& machine, const CoreSpinResult& result) {
    const auto& config =
        *machine.Config().GetSmallGameConfig<NinelineReSpinConfig>(SmallGameState::NinelineReSpin);
    const auto count = std::ranges::count_if(result.SymbolList, [](const CoreSymbol& symbol) {
        return IsMatchSymbolType(symbol.Data->symbolType, SymbolType::BonusBet);
    });
    // With a BonusBetCount of 3 on five reels, 3 or 4 such symbols start the game, while 5 don't,
    // as nothing would be left to fill. Results of respins are excluded, so the game can't start
    // itself again.
    return count >= config.BonusBetCount && count < machine.Config().BasicConfig.ReelCount &&
        !result.IsRespin;
}

// The lucky ratio follows only on machines that offer it and if its own trigger accepts this
// result; otherwise the bonus ends with None.
SmallGameState CorePlayModuleNinelineReSpin::NextState(const CoreSpinResult& result) const {
    const bool isLucky = IsSmallGameTriggered(SmallGameState::NinelineLuckyRatio, _coreMachine, result);
    return isLucky ? SmallGameState::NinelineLuckyRatio : SmallGameState::None;
}

SmallGameState CorePlayModuleBonusRespin::NextState(const CoreSpinResult& result) const {
    const bool isFewTimes = IsSmallGameTriggered(SmallGameState::BonusFewTimesRespin, _coreMachine, result);
    return isFewTimes ? SmallGameState::BonusFewTimesRespin : SmallGameState::None;
}
