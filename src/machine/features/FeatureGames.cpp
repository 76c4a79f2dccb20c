/*
 * Runs the stages of four bonus games that are shown by their own views. The Perform functions
 * differ in what comes before the view: a trigger effect, a payment of the spin, or neither.
 * PlayFeature shows the view, then has the game controller check its state and cleans up after the
 * last spin. PlayFeatureOnReels puts a payment before that and marks the result as paid after it.
 */
#include "machine/features/FeatureGames.h"

#include "core/features/CoreCornucopia.h"
#include "core/features/CoreDeluxeVagas.h"
#include "core/features/CoreDemonHunter.h"
#include "core/features/CoreMineCar.h"
#include "core/features/CoreSmallGameController.h"
#include "engine/core/Node.h"
#include "events/MachineEvents.h"
#include "framework/TovrelEventManager.h"
#include "machine/PuzzleMachine.h"
#include "machine/collecting/SliderControllerBase.h"
#include "machine/features/RespinGames.h"
#include "machine/features/TriggerSymbols.h"
#include "machine/features/ViewGames.h"
#include "machine/presentation/PuzzleEffect.h"
#include "machine/symbols/PuzzleReelFrame.h"
#include "ui/audio/AudioManager.h"

using namespace engine;

namespace {

constexpr float kFullReels = 1; // seconds

MachineController& Controller() {
    return MachineController::Instance();
}

template <class Core>
const Core& PlayedCore() {
    // The cast isn't checked: Core must be the type of the small game that is being played.
    return static_cast<const Core&>(*CoreSmallGameController::Instance().PlayedSmallGame());
}

Step ShowTrigger(Ref<PuzzleMachine> machine) {
    AudioManager::StopSoundBGM();
    AudioManager::PlaySound(AudioType::FreeSpinSwitch);
    co_await ShowTriggerSmallGameSymbolEffects(machine);
}

Step PlayFeature(Ref<PuzzleMachine> machine) {
    AudioManager::StopSoundBGM();
    co_await PlayBonusView(machine);
    // The state is checked only after the view has ended, so it doesn't change while the game is
    // still on screen.
    CoreSmallGameController::Instance().CheckSwitchSmallGameState(
        *Controller().CoreMachine(), SmallGameMomentType::Front);
    machine->EndLastSpinEffect();
    Controller().SpinData.IsUserTriggeredNextSpin = false; // it was about the spins of the game
}

// The feature turns the machine's own reels, and its view pays each of their spins.
Step PlayFeatureOnReels(Ref<PuzzleMachine> machine, bool beginsBarAnew = true) {
    co_await PayBeforeGame(machine, beginsBarAnew);
    co_await PlayFeature(machine);
    // Comes last, after the spins that the view has paid itself.
    machine->SetResultPaid();
}

} // namespace

Step PerformDeluxeVagas(Ref<PuzzleMachine> machine) {
    const auto rows = CoreDeluxeVagas::GetFullBonusReelSymbol(*Controller().GetCurSpinResult());
    // Full bonus reels are lit up for a second in place of the usual trigger effect. Either way
    // the music stops first.
    if (rows.empty()) {
        co_await ShowTrigger(machine);
    } else {
        AudioManager::StopSoundBGM();
        AudioManager::PlaySound(Controller().BasicConfig().FreespinAdditionAudio);
        machine->Effect().StartWinEffect(rows);
        co_await Seconds(kFullReels);
        machine->EndLastSpinEffect();
    }
    SliderControllerBase* slider = machine->ReelFrame().GetCollectSlider();
    slider->GetNode().SetActive(false); // nothing is collected meanwhile
    co_await PlayFeatureOnReels(machine);
    // The view has been awaited by now, so the slider stays hidden for the whole game.
    slider->GetNode().SetActive(true);
}

Step PerformCornucopia(Ref<PuzzleMachine> machine) {
    // A game without free spin results counts as a jackpot here, and only then does the bar not
    // begin anew.
    const bool isJackpot = PlayedCore<CoreCornucopia>().FreeSpinResultsDic().empty(); // less that win
    co_await PlayFeatureOnReels(machine, /*beginsBarAnew=*/!isJackpot);
}

Step PerformMineCar(Ref<PuzzleMachine> machine) {
    // Kinds other than free spins go straight to the view: no trigger effect, no payment before
    // it, and no mark as paid after it.
    if (PlayedCore<CoreMineCar>().SpinType() != MineCarSpinType::FreeSpin) {
        co_await PlayFeature(machine);
        co_return;
    }
    co_await ShowTrigger(machine);
    co_await PlayFeatureOnReels(machine);
}

// The view greets the symbols that have won free spins; before that the lines are paid in full light. A hunt
// adds to the win that has started it.
Step PerformDemonHunter(Ref<PuzzleMachine> machine) {
    if (Controller().GetCurSpinResult()->WinAmount > 0)
        TovrelEventManager::instance().Raise(DemonHunterStopBonusEffect{.HaveTargetSymbol = false});
    if (PlayedCore<CoreDemonHunter>().SpinType() == DemonHunterSpinType::FreeSpin) {
        co_await PlayFeatureOnReels(machine);
    } else {
        // The hunt doesn't pass through PayBeforeGame, so the win of the spin is added here,
        // before the view opens.
        machine->CheckAddWinAmount();
        co_await PlayFeature(machine);
    }
}
