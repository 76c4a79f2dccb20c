/*
 * Takes a machine into free spins, through each of them and out again. PerformFreeSpin compares
 * the current small game state with the last one: free in both is a spin within the series, free
 * only now is the beginning, and anything else is the end. Announcements of newly won spins run
 * beside the stage; their handle is kept on the counter, and CountFreeSpin waits for it before it
 * shows the next number. The counter and the multiplier label are looked up below the small game
 * effect, and a machine may lack either.
 */
#include "machine/features/FreeSpins.h"

#include "core/features/CorePlayModuleFreeSpin.h"
#include "core/spin/CoreMachine.h"
#include "engine/core/Node.h"
#include "framework/FrameTimer.h"
#include "machine/GameData.h"
#include "machine/PuzzleMachine.h"
#include "machine/collecting/SliderControllerBase.h"
#include "machine/presentation/BackgroundEffects.h"
#include "machine/presentation/FreeSpinController.h"
#include "machine/presentation/MultiplierFreeSpinController.h"
#include "machine/presentation/PuzzleEffect.h"
#include "machine/presentation/PuzzleMeshLightController.h"
#include "machine/presentation/SymbolFlyEffectController.h"
#include "machine/reels/PuzzleReel.h"
#include "machine/symbols/PuzzleReelFrame.h"
#include "machine/symbols/PuzzleSymbolBase.h"
#include "ui/audio/AudioManager.h"

using namespace engine;

namespace {

// In seconds, unless the machine says otherwise.
constexpr float kFreeSpinHintDelay = 0.5f, kCollectHintDelay = 1.5f, kButterflyTwinkleDelay = 1.3f;
constexpr float kNoTwinkle = 99; // from here on it never comes

MachineController& Controller() {
    return MachineController::Instance();
}

const BasicConfig& Settings() {
    return Controller().BasicConfig();
}

// Null while another module is the current one, and then CountFreeSpin does nothing.
// AnnounceFreeSpins doesn't test for it, so it may start only while free spins are running.
const CorePlayModuleFreeSpin* RunningFreeSpins() {
    return dynamic_cast<const CorePlayModuleFreeSpin*>(&Controller().CoreMachine()->PlayModule());
}

// Null on machines without it.
template <class T>
T* FindCounter(const PuzzleMachine& machine) {
    const Node* effect = machine.Effect().SmallGameEffect();
    return effect ? effect->GetBelow<T>() : nullptr;
}

float GetFreeSpinHintDelay() {
    // A machine's own delay counts if it is above 0. Otherwise it is 1.5 seconds where free spins
    // are triggered by collecting and 0.5 elsewhere.
    if (Settings().FreespinHintDelay > 0)
        return Settings().FreespinHintDelay;
    return Settings().TriggerType == TriggerType::Collect ? kCollectHintDelay : kFreeSpinHintDelay;
}

AudioType GetFreeSpinHintAudio() {
    if (Settings().FreespinHintAudio != AudioType::None)
        return Settings().FreespinHintAudio;
    return Settings().TriggerType == TriggerType::Collect ? AudioType::FreeSpinSwitch2
                                                          : AudioType::FreeSpinSwitch;
}

void UpdateCanvasAlpha(PuzzleMachine& machine, bool isDim) {
    // Where this is off, the alpha isn't touched at all, not even to set it back to 1.
    if (Settings().IsCanvasAlphaEnable)
        machine.ReelFrame().GetNode().alpha = isDim ? Settings().CanvasAlphaValue : 1;
}

void UpdateFreeSpinMultiplier(const PuzzleMachine& machine) {
    auto* label = FindCounter<MultiplierFreeSpinController>(machine);
    if (!label)
        return;
    // A factor below 1 is raised to 1, so 0 shows as 1 and 3 stays 3. The mesh lights get the same
    // number as the label.
    const float multiplier = std::max(1.0f, Controller().GetCurSpinResult()->SpecialMultiplierFactor);
    label->SetMultiplier(multiplier);
    PuzzleEffect::RaiseMeshLightStateChangeEvent(MeshLightState::PuzzleFreeSpin, multiplier);
}

void StartTwinkle(PuzzleMachine& machine, bool isFirst) {
    // The first free spin has a delay setting of its own.
    const float own =
        isFirst ? Settings().ButterFlyHitTwinkleEnterDelay : Settings().ButterFlyHitTwinkleEnterAndLeaveDelay;
    // A setting of 0 gives 1.3 seconds. One of 99 or more turns the twinkle off, since the test
    // below asks for less than 99.
    const float delay = own > 0 ? own : kButterflyTwinkleDelay;
    if (Settings().HitTwinkle && delay < kNoTwinkle)
        FrameTimer::Start(machine, delay, [&machine] { machine.Effect().StartButterflyHitTwinkle(); });
}

// What has won them sends for the counter, which tells how many there are now.
Step AnnounceFreeSpins(Ref<PuzzleMachine> machine) {
    // The places are gathered before the first wait, so the flight starts from where the symbols
    // stand now.
    std::vector<Vec2> symbols;
    for (const CoreSymbol& symbol : RunningFreeSpins()->TriggerSymbols()) {
        const PuzzleReel& reel = *machine->ReelList()[symbol.ReelIndex()];
        symbols.push_back(reel.GetPuzzleSymbol(symbol.SymbolIndex()).GetNode().WorldPosition());
    }
    // Also read before the waits, so the counter gets the total that belongs to this announcement.
    const int total = RunningFreeSpins()->FreeSpinData()->TotalFixCount();
    const StepHandle flight = machine->Start(machine->Effect().SymbolFlyEffect().PlayFlyEffect(symbols));
    // The flight goes on during this delay, so the hint comes after the longer of the two. With a
    // delay of 0.5 seconds, a flight of 2 seconds brings it after 2, one of 0.3 after 0.5.
    co_await Seconds(Settings().FreespinEffectNoDelay ? 0 : GetFreeSpinHintDelay());
    co_await Until([flight] { return !flight.IsRunning(); });
    AudioManager::PlaySound(GetFreeSpinHintAudio());
    // The counter sits below this effect, so the effect is started before the counter gets its
    // total.
    machine->Effect().StartSmallGameEffect();
    if (auto* counter = FindCounter<FreeSpinController>(*machine))
        co_await counter->SetTotalCount(total);
}

// Leaves the handle with the counter, so that CountFreeSpin can wait for it. On a machine without
// a counter the announcement still runs, but nothing waits for it.
void StartAnnouncement(PuzzleMachine& machine) {
    const StepHandle announcement = machine.Start(AnnounceFreeSpins(&machine));
    if (auto* counter = FindCounter<FreeSpinController>(machine))
        counter->announcement = announcement;
}

void EnterFreeSpins(PuzzleMachine& machine) {
    machine.PlaySpecialBGM();
    AudioManager::PlaySound(Settings().FreespinBGM, /*loop=*/true);
    machine.Background().ShowBackgroundEffect(true);
    UpdateCanvasAlpha(machine, true);
    // Comes before the announcement, which sets the total on the same counter.
    if (auto* counter = FindCounter<FreeSpinController>(machine))
        counter->Init();
    // This type enters with just a sound; no announcement is started for it.
    if (Settings().FreeSpinType == FreeSpinType::RedHotReSpin) {
        AudioManager::PlaySound(AudioType::M90_EndWildSlide);
    } else {
        AudioManager::PlaySound(Settings().FreespinAdditionAudio);
        StartAnnouncement(machine);
    }
    if (!Settings().SpecialReelBackAnim.empty()) {
        FrameTimer::Start(machine, Settings().SpecialReelBackStartDelay, [&machine] {
            machine.Effect().StartSpecialReelBackEffectAnimation(Settings().SpecialReelBackAnim);
        });
    }
    machine.SpinManager().DoStateIn(SmallGameState::FreeSpin);
}

// Players see what free spins have won before the last one is paid.
Step CelebrateEnd(Ref<PuzzleMachine> machine) {
    // The win of the last spin isn't in GameData yet, so it is added for the display: 900 so far
    // and 100 now show as 1000.
    const std::uint64_t won =
        Controller().GameData().WinAmount() + Controller().GetCurSpinResult()->WinAmount;
    auto* counter = FindCounter<FreeSpinController>(*machine);
    if (counter && won > 0)
        co_await counter->PlayEndFreespinEffect(won);
}

// Takes back what EnterFreeSpins has switched on. It must not run before CelebrateEnd is over,
// because the counter that celebrates sits below the effect that ends here.
void LeaveFreeSpins(PuzzleMachine& machine) {
    machine.Background().ShowBackgroundEffect(false);
    UpdateCanvasAlpha(machine, false);
    machine.Effect().EndSmallGameEffect();
    if (!Settings().SpecialReelBackIdleAnimTrigger.empty())
        machine.Effect().StartSpecialReelBackEffectAnimationTrigger(
            Settings().SpecialReelBackIdleAnimTrigger);
    if (SliderControllerBase* slider = machine.ReelFrame().GetCollectSlider())
        slider->UpdateCollectNum(); // full, it had started them
    AudioManager::StopSound(Settings().FreespinBGM);
    // The machine's own music is brought back only where a special one is set.
    if (Settings().SpecialBGM != AudioType::None)
        machine.PlayMachineBGM();
}

} // namespace

Step PerformFreeSpin(Ref<PuzzleMachine> machine) {
    const CoreMachine& core = *Controller().CoreMachine();
    const bool isFree = core.SmallGameState() == SmallGameState::FreeSpin;
    const bool wasFree = core.LastSmallGameState() == SmallGameState::FreeSpin;
    // Asks about the state before this spin, so it also runs after the last free spin, when isFree
    // is already false.
    if (wasFree && Settings().HitTwinkle && Controller().GetCurSpinResult()->Type == SpinResultType::Win)
        co_await machine->Effect().StartButterflyHit(); // brings the win
    if (isFree) {
        UpdateFreeSpinMultiplier(*machine);
        StartTwinkle(*machine, !wasFree);
        // Spins won during the series only need an announcement of the new total: the music, the
        // background and the alpha are still as EnterFreeSpins has set them.
        if (!wasFree)
            EnterFreeSpins(*machine);
        else if (RunningFreeSpins()->IsTriggerAgain())
            StartAnnouncement(*machine);
    } else {
        co_await CelebrateEnd(machine);
        LeaveFreeSpins(*machine);
    }
}

Step CountFreeSpin(Ref<PuzzleMachine> machine) {
    const CorePlayModuleFreeSpin* spins = RunningFreeSpins();
    auto* counter = FindCounter<FreeSpinController>(*machine);
    if (!spins || !counter)
        co_return;
    // Otherwise the counter would get a new number while the announcement is still busy with its
    // total.
    co_await Until([counter] { return !counter->announcement.IsRunning(); });
    // Has to come before the count, as the counter sits below this effect.
    machine->Effect().StartSmallGameEffect(); // another game may have ended it meanwhile
    co_await counter->SetCurrentAndTotalCount(spins->RespinCount(), spins->FreeSpinData()->TotalFixCount());
}
