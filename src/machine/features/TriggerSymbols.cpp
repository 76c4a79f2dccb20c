/*
 * Lights up the symbols that started a bonus game and puts them out again, in two manners. One
 * holds its caller for a few beats while all triggers shine together and the other symbols are
 * darkened. The other returns at once and leaves timers behind, which light the reels of the
 * triggers in turn. Both read the triggers from the play module and light a symbol with its cell
 * through ShowWin and its reel through ShowReelLight.
 */
#include "machine/features/TriggerSymbols.h"

#include "core/features/CorePlayModule.h"
#include "framework/FrameTimer.h"
#include "machine/PuzzleMachine.h"
#include "machine/reels/PuzzleReel.h"
#include "machine/reels/PuzzleReelEffects.h"
#include "machine/symbols/PuzzleSymbolBase.h"

using namespace engine;

namespace {

constexpr int kBeats = 3;
constexpr float kBeat = 0.5f; // seconds

const BasicConfig& Settings() {
    return MachineController::Instance().BasicConfig();
}

// They are forgotten when the game ends, which may be before their lights go out.
std::vector<CoreSymbol> GetTriggerSymbols() {
    return MachineController::Instance().CoreMachine()->PlayModule().TriggerSymbols();
}

PuzzleReel& GetReel(const PuzzleMachine& machine, const CoreSymbol& trigger) {
    return *machine.ReelList()[trigger.ReelIndex()];
}

void ShowWin(const PuzzleMachine& machine, const CoreSymbol& trigger, bool isShown) {
    PuzzleReel& reel = GetReel(machine, trigger);
    PuzzleSymbolBase& symbol = reel.GetPuzzleSymbol(trigger.SymbolIndex());
    if (isShown) {
        symbol.ShowWin(WinType::Normal, /*shouldRespin=*/false);
        reel.Effects().LightCell(symbol.Offset);
    } else {
        symbol.HideWin();
        reel.Effects().EndCellLights();
    }
}

void ShowReelLight(const PuzzleMachine& machine, const CoreSymbol& trigger, bool isShown) {
    GetReel(machine, trigger).Effects().Show(ReelLight::SpecialSymbol, isShown);
}

// The others step back.
void Darken(const PuzzleMachine& machine, bool isDark) {
    for (const auto& reel : machine.ReelList()) {
        // Rows count from the middle of the reel: a greatest offset of 1 gives -1, 0 and 1, so
        // three symbols.
        for (int row = -reel->GetMaxVisibleSymbolOffset(); row <= reel->GetMaxVisibleSymbolOffset(); ++row) {
            PuzzleSymbolBase& symbol = reel->GetOffsetMidAreaSymbol(row);
            isDark ? symbol.StartWinNotMatchEffect() : symbol.EndWinNotMatchEffect();
        }
    }
}

} // namespace

void LightTriggerSmallGameSymbols(PuzzleMachine& machine) {
    const std::vector<CoreSymbol> triggers = GetTriggerSymbols();
    // Darkening covers the triggers too, so it has to come before the loop that clears them again.
    // Without triggers it gets false, and no reel stays dark with nothing lit on it.
    Darken(machine, !triggers.empty());
    for (const CoreSymbol& trigger : triggers) {
        GetReel(machine, trigger).GetPuzzleSymbol(trigger.SymbolIndex()).EndWinNotMatchEffect();
        ShowWin(machine, trigger, true);
        ShowReelLight(machine, trigger, true);
    }
}

Step ShowTriggerSmallGameSymbolEffects(Ref<PuzzleMachine> machine) {
    // This copy is taken before the first wait, so the symbols put out at the end are those known
    // at the start, even if the play module's list changes in between. The stage lasts 3 beats of
    // 0.5 seconds, 1.5 in all.
    const std::vector<CoreSymbol> triggers = GetTriggerSymbols();
    for (int beat = 0; beat < kBeats; ++beat) {
        LightTriggerSmallGameSymbols(*machine);
        co_await Seconds(kBeat);
    }
    for (const CoreSymbol& trigger : triggers) {
        ShowWin(*machine, trigger, false);
        ShowReelLight(*machine, trigger, false);
    }
    Darken(*machine, false);
}

float GetTriggerSymbolLightDelay(int turn) {
    const BasicConfig& basic = Settings();
    // With a win delay of 1, an effects delay of 0.5 and an interval of 0.25, turn 0 lights after
    // 1.5 seconds and turn 2 after 2.
    return basic.TriggerSmallGameWinEffectDelay + basic.TriggerSmallGameEffectsDelay +
        basic.TriggerSmallGameEffectsDelayInterval * static_cast<float>(turn);
}

void ShowTriggerSmallGameSymbolEffectsDelay(PuzzleMachine& machine) {
    const BasicConfig& basic = Settings();
    for (int turn = 0; const CoreSymbol& trigger : GetTriggerSymbols()) {
        ShowWin(machine, trigger, true);
        // The callbacks run after this function has returned, so each holds its own copy of the
        // trigger; the list itself is gone by then.
        FrameTimer::Start(machine, basic.TriggerSmallGameWinEffectDelay, [&machine, trigger] {
            ShowWin(machine, trigger, false);
        });
        // Counting up after the call gives the first trigger turn 0, as callers of
        // GetTriggerSymbolLightDelay count.
        const float delay = GetTriggerSymbolLightDelay(turn++);
        FrameTimer::Start(machine, delay, [&machine, trigger] { ShowReelLight(machine, trigger, true); });
        FrameTimer::Start(machine, delay + basic.TriggerSmallGameEffectsDuration, [&machine, trigger] {
            ShowReelLight(machine, trigger, false);
        });
    }
    for (const auto& reel : machine.ReelList())
        reel->Effects().Show(ReelLight::MidReelWaitEnd, basic.SwitchBeforeFreeSpin);
}
