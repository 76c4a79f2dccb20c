#include "machine/features/FreeSpins.h"

#include "core/features/CorePlayModuleFreeSpin.h"
#include "core/spin/CoreMachine.h"
#include "engine/core/Node.h"
#include "framework/FrameTimer.h"
#include "machine/PuzzleMachine.h"
#include "machine/presentation/BackgroundEffects.h"
#include "machine/presentation/PuzzleEffect.h"
#include "machine/symbols/PuzzleReelFrame.h"
#include "shell/audio/AudioManager.h"

using namespace engine;

namespace {

constexpr float kFreeSpinHintDelay = 0.5f; // unless the machine says otherwise

MachineController& Controller() {
    return MachineController::Instance();
}

const BasicConfig& Settings() {
    return Controller().BasicConfig();
}

float GetFreeSpinHintDelay() {
    return Settings().FreespinHintDelay > 0 ? Settings().FreespinHintDelay : kFreeSpinHintDelay;
}

void PlayFreeSpinHint(PuzzleMachine& machine) {
    const AudioType own = Settings().FreespinHintAudio;
    const AudioType hint = own == AudioType::None ? AudioType::FreeSpinSwitch : own;
    FrameTimer::Start(machine, GetFreeSpinHintDelay(), [hint] { AudioManager::PlaySound(hint); });
}

void UpdateCanvasAlpha(PuzzleMachine& machine, bool isDim) {
    if (Settings().IsCanvasAlphaEnable)
        machine.ReelFrame().GetNode().alpha = isDim ? Settings().CanvasAlphaValue : 1;
}

void EnterFreeSpins(PuzzleMachine& machine) {
    machine.PlaySpecialBGM();
    machine.Background().ShowBackgroundEffect(true);
    UpdateCanvasAlpha(machine, true);
    if (Settings().FreeSpinType != FreeSpinType::RedHotReSpin) {
        PlayFreeSpinHint(machine);
        const float delay = Settings().FreespinEffectNoDelay ? 0 : GetFreeSpinHintDelay();
        FrameTimer::Start(machine, delay, [&machine] { machine.Effect().StartSmallGameEffect(); });
        AudioManager::PlaySound(Settings().FreespinAdditionAudio);
    }
    machine.SpinManager().DoStateIn(SmallGameState::FreeSpin);
}

void LeaveFreeSpins(PuzzleMachine& machine) {
    machine.Background().ShowBackgroundEffect(false);
    UpdateCanvasAlpha(machine, false);
    machine.Effect().EndSmallGameEffect();
    if (Settings().SpecialBGM != AudioType::None)
        machine.PlayMachineBGM();
}

} // namespace

Step PerformFreeSpin(Ref<PuzzleMachine> machine) {
    const CoreMachine& core = *Controller().CoreMachine();
    const bool isFree = core.SmallGameState() == SmallGameState::FreeSpin;
    const bool wasFree = core.LastSmallGameState() == SmallGameState::FreeSpin;
    StepHandle butterfly; // the win waits for it
    if (wasFree && Controller().GetCurSpinResult()->Type == SpinResultType::Win)
        butterfly = machine->Effect().StartButterflyHit();
    if (isFree && !wasFree) {
        EnterFreeSpins(*machine);
    } else if (!isFree) {
        if (Settings().FreeSpinEffectType == FreeSpinEffectType::Pause)
            co_await Seconds(machine->Effect().PlayEndFreespinEffect());
        LeaveFreeSpins(*machine);
    } else if (static_cast<const CorePlayModuleFreeSpin&>(core.PlayModule()).IsTriggerAgain()) {
        PlayFreeSpinHint(*machine);
    }
    while (butterfly.IsRunning())
        co_await NextFrame();
}
