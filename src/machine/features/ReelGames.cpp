/*
 * Finds the stage that shows a small game, and holds those stages that work directly on the
 * machine's reels. kGames maps each state to a coroutine, and several states share one. The stages
 * here read the current spin result or the game's play module, start effects by timers, and return
 * when the next stage may begin, which can be while an effect is still going on.
 * ExecuteSpecialPlayPre later takes away what such a stage has left behind, such as frozen reels.
 */
#include "machine/features/ReelGames.h"

#include "core/features/CorePlayModuleFixWild.h"
#include "core/spin/CoreMachine.h"
#include "engine/core/Node.h"
#include "framework/FrameTimer.h"
#include "machine/PuzzleConfig.h"
#include "machine/PuzzleMachine.h"
#include "machine/collecting/SliderControllerBase.h"
#include "machine/features/FeatureGames.h"
#include "machine/features/FreeSpins.h"
#include "machine/features/RespinGames.h"
#include "machine/features/TriggerSymbols.h"
#include "machine/features/ViewGames.h"
#include "machine/presentation/BackgroundEffects.h"
#include "machine/presentation/PuzzleEffect.h"
#include "machine/reels/PuzzleReel.h"
#include "machine/reels/PuzzleReelEffects.h"
#include "machine/reels/PuzzleReelSpinConfig.h"
#include "machine/symbols/PuzzleReelFrame.h"
#include "machine/symbols/PuzzleSymbolBase.h"
#include "sdk/analytics/AnalysisManager.h"
#include "ui/audio/AudioManager.h"

using namespace engine;

namespace {

constexpr float kWaitBeforeSlide = 0.5f;
constexpr float kRewindStage = 0.5f; // what it shows goes on beside the win
constexpr float kFixWildStage = 1;

MachineController& Controller() {
    return MachineController::Instance();
}

const BasicConfig& Settings() {
    return Controller().BasicConfig();
}

void PlaySoundAfter(PuzzleMachine& machine, float delay, AudioType sound) {
    FrameTimer::Start(machine, delay, [sound] { AudioManager::PlaySound(sound); });
}

// The reels will turn back to the win.
Step ShowRewind(Ref<PuzzleMachine> machine) {
    // Held before the wait, so the animation belongs to this spin even if the machine has another
    // result by then.
    const std::shared_ptr<CoreSpinResult> result = Controller().GetCurSpinResult();
    co_await Seconds(Controller().PuzzleConfig->rewindSwitchAudioDelay);
    machine->Background().ShowBackgroundEffect(true);
    for (const auto& reel : machine->ReelList())
        reel->GetPuzzleSymbol(result->Stops[reel->ReelIndex()]).StartRewindAnimation();
    AudioManager::PlaySound(AudioType::RewindSwitch);
}

Step PerformRewind(Ref<PuzzleMachine> machine) {
    // Started without waiting for it: the stage takes half a second, even if the audio delay makes
    // ShowRewind last longer.
    machine->Start(ShowRewind(machine));
    co_await Seconds(kRewindStage);
}

// The game in which wilds stay; machines have one kind of it.
SmallGameState GetFixWildState() {
    // A machine with neither game also gets MultiFixWild, so a caller that can't be sure has to
    // ask HasSmallGame, as ExecuteSpecialPlayPre does.
    return Settings().HasSmallGame(SmallGameState::FixWild) ? SmallGameState::FixWild
                                                            : SmallGameState::MultiFixWild;
}

// Wilds that the last spin has added stay for the next ones.
Step PerformFixWild(Ref<PuzzleMachine> machine) {
    const auto* module =
        static_cast<const CorePlayModuleFixWild*>(Controller().CoreMachine()->PlayModule(GetFixWildState()));
    // Only the newly fixed reels are frozen here. Earlier ones keep their effect until
    // ExecuteSpecialPlayPre takes it off at the end of the series.
    for (const int reel : module->LastFixReelIndexList())
        machine->ReelList()[reel]->Effects().ShowFrozenEffect(true);
    AudioManager::PlaySound(Settings().FrozenAudio);
    if (Settings().ShowBackgroundEffectWhenFix)
        machine->Background().ShowBackgroundEffect(true);
    co_await Seconds(kFixWildStage);
}

// Each at the time that the machine gives its reel.
Step SwitchSymbols(Ref<PuzzleMachine> machine, std::shared_ptr<const CoreSpinResult> result) {
    const BasicConfig& basic = Settings();
    for (const auto& reel : machine->ReelList()) {
        const std::size_t i = reel->ReelIndex();
        // The list may be shorter than the row of reels: with delays of 0.2 and 0.4 the third reel
        // switches after 0 seconds.
        const float delay = i < basic.SwitchSymbolDelays.size() ? basic.SwitchSymbolDelays[i] : 0;
        // The callback shares ownership of the result, so it can run after this step has ended.
        // basic is only a reference, and the settings have to outlive the timer.
        FrameTimer::Start(*machine, delay, [reel, result, i, &basic] {
            reel->GetPuzzleSymbol(result->Stops[i]).Switch(result->SymbolList[i], basic.ChangeAnim);
        });
        // Counted from the reel's own switch: a delay of 0.4 and a sound delay of 0.1 play it
        // after 0.5 seconds.
        PlaySoundAfter(*machine, delay + basic.SwitchSymbolSound3Delay, basic.SwitchSymbolSound3);
    }
    // This wait isn't derived from the delays above. The setting has to cover the last reel, or
    // the stage ends before that reel has switched.
    co_await Seconds(basic.SwitchSymbolEffectEndDelay);
}

// Each a moment after it has lit up, in the order of their lights.
Step SwitchLitSymbols(Ref<PuzzleMachine> machine, std::shared_ptr<const CoreSpinResult> result) {
    constexpr float kShareOfLight = 0.3f;
    const BasicConfig& basic = Settings();
    const float light = basic.TriggerSmallGameEffectsDuration;
    // Counts triggers, not reels: if reels 0 and 2 have triggers, they take turns 0 and 1.
    int turn = 0;
    for (const CoreSymbol& trigger :
         Controller().CoreMachine()->PlayModule(SmallGameState::SwitchSymbol)->TriggerSymbols()) {
        const int i = trigger.ReelIndex();
        // The symbol changes when 30 percent of its light has passed: with a light of 1 second
        // that is 0.3 seconds after its turn begins.
        const float delay = GetTriggerSymbolLightDelay(turn++) + kShareOfLight * light;
        FrameTimer::Start(*machine, delay, [machine, result, i, &basic] {
            // The place comes from the list before the switch, where the old symbol still stands;
            // the new symbol comes from SymbolList.
            const int stop = result->SymbolListBefore[i].SymbolIndex();
            machine->ReelList()[i]->GetPuzzleSymbol(stop).Switch(result->SymbolList[i], basic.ChangeAnim);
            AudioManager::PlaySound(basic.SwitchSymbolSound3);
        });
    }
    // No wait lies between the timers above and this call, so the lights and the switches count
    // from the same moment.
    ShowTriggerSmallGameSymbolEffectsDelay(*machine);
    // turn is now the number of triggers, one past the last turn used. With three triggers the
    // wait is the light delay of turn 3 plus one full light.
    co_await Seconds(GetTriggerSymbolLightDelay(turn) + light);
}

// Players first see what the reels have brought, then what becomes of it.
Step PerformSwitchSymbol(Ref<PuzzleMachine> machine) {
    const BasicConfig& basic = Settings();
    const std::shared_ptr<CoreSpinResult> result = Controller().GetCurSpinResult();
    AnalysisManager::Instance().SendSpinLevelUp(*result, Controller().CoreMachine()->SmallGameState());
    if (Controller().CoreMachine()->SmallGameState() != SmallGameState::FreeSpin) { // which begins after it
        FrameTimer::Start(*machine, basic.SwitchSymbolEffectStartDelay, [machine] {
            machine->Effect().StartSmallGameEffect();
        });
    }
    PlaySoundAfter(*machine, basic.SwitchSymbolSound1Delay, basic.SwitchSymbolSound1);
    PlaySoundAfter(*machine, basic.SwitchSymbolSound2Delay, basic.SwitchSymbolSound2);
    // The two ways take their times from different settings: one follows the lights of the trigger
    // symbols, the other a list of delays for the reels.
    if (basic.EnableTriggerSmallGameEffectsDelay)
        co_await SwitchLitSymbols(machine, result);
    else
        co_await SwitchSymbols(machine, result);
    machine->Effect().EndSmallGameEffect();
}

// Symbols that have halted beside the line move onto it.
Step PerformSlide(Ref<PuzzleMachine> machine) {
    const std::shared_ptr<CoreSpinResult> result = Controller().GetCurSpinResult();
    co_await Seconds(kWaitBeforeSlide);
    AudioManager::PlaySound(AudioType::SlideSymbol);
    StepHandle last;
    for (const auto& reel : machine->ReelList()) {
        const int offset = result->SlideOffsetList[reel->ReelIndex()];
        // A reel with an offset of 0 already stands right, and it takes no pause either.
        if (offset == 0)
            continue;
        // Slides overlap, each starting a short interval after the one before. There is no pause
        // before the first, as last is still empty, nor after a slide that is already over.
        if (last.IsRunning())
            co_await Seconds(Controller().PuzzleReelSpinConfig->slideReelInterval);
        last = reel->Start(reel->SlideToNeighbor(offset));
    }
    // If no reel had to slide, last is still empty, and the wait counts on an empty handle not
    // running.
    co_await Until([last] { return !last.IsRunning(); });
}

Step PerformCollect(Ref<PuzzleMachine> machine) {
    // Machines without a slider pass this stage at once.
    if (SliderControllerBase* slider = machine->ReelFrame().GetCollectSlider())
        co_await slider->PerformCollect();
}

// Find takes the first match, so a state must be listed only once. Both kinds of staying wilds
// share PerformFixWild, which asks GetFixWildState for the right module.
constexpr std::pair<SmallGameState, ReelGames::Perform> kGames[] = {
    {SmallGameState::FreeSpin, PerformFreeSpin},
    {SmallGameState::Rewind, PerformRewind},
    {SmallGameState::FixWild, PerformFixWild},
    {SmallGameState::Wheel, PerformViewGame},
    {SmallGameState::TapBox, PerformViewGame},
    {SmallGameState::SwitchSymbol, PerformSwitchSymbol},
    {SmallGameState::DollarRoll, PerformViewGame},
    {SmallGameState::DoubleDices, PerformViewGame},
    {SmallGameState::LuckyBucks, PerformViewGame},
    {SmallGameState::ReSpinRatio, PerformReSpin},
    {SmallGameState::RandomSpin, PerformRandomSpin},
    {SmallGameState::NinelineReSpin, PerformNinelineRespin},
    {SmallGameState::Slide, PerformSlide},
    {SmallGameState::Collect, PerformCollect},
    {SmallGameState::TapScroll, PerformViewGame},
    {SmallGameState::BonusFewTimesRespin, PerformBonusFewTimesRespin},
    {SmallGameState::BonusRespin, PerformBonusRespin},
    {SmallGameState::NinelineLuckyRatio, PerformViewGame},
    {SmallGameState::DeluxeVegas, PerformDeluxeVagas},
    {SmallGameState::DemonHunter, PerformDemonHunter},
    {SmallGameState::MultiFixWild, PerformFixWild},
    {SmallGameState::MineCar, PerformMineCar},
    {SmallGameState::Cornucopia, PerformCornucopia},
};

} // namespace

ReelGames::Perform ReelGames::Find(SmallGameState state) {
    // The state must have an entry in kGames, because the search result is used as it is. A new
    // small game needs its line there before its state can be looked up.
    return std::ranges::find(kGames, state, &std::pair<SmallGameState, Perform>::first)->second;
}

void ReelGames::ExecuteSpecialPlayPre(PuzzleMachine& machine) {
    const CoreMachine& core = *Controller().CoreMachine();
    const SmallGameState held = GetFixWildState();
    if (Settings().HasSmallGame(held)) {
        // The wilds are released only at the change: the last state was the held one and the
        // current one isn't. While the series goes on, or when there was none, nothing is touched.
        if (core.LastSmallGameState() != held || core.SmallGameState() == held)
            return;
        // Goes over all reels, frozen or not, so nobody has to remember which ones were fixed.
        for (const auto& reel : machine.ReelList())
            reel->Effects().ShowFrozenEffect(false);
        AudioManager::PlaySound(Settings().BreakFrozenAudio);
        machine.Background().ShowBackgroundEffect(false);
    } else if (
        Settings().HasSmallGame(SmallGameState::Wheel) &&
        Settings().ShowBgEffectType == ShowBackgroundEffectType::Max) {
        // No state is compared here: on such machines the background effect is switched off at
        // each call.
        machine.Background().ShowBackgroundEffect(false);
    }
}
