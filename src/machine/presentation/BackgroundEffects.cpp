/*
 * Switches the effects behind the reels in step with the machine's events. Entering a machine
 * creates the nodes that its Basic settings name, and only then are the spin handlers added. Two
 * sets work independently: a single effect that is switched on, after a delay, or off, and typed
 * effects chosen by BackgroundType. The start of a spin may close the single one, and its end
 * decides from the result and the state of the game what shows next. The same handlers also drive
 * the jackpot display, a special sound and a light on the second reel.
 */
#include "machine/presentation/BackgroundEffects.h"

#include "core/spin/CoreMachine.h"
#include "engine/core/Node.h"
#include "framework/FrameTimer.h"
#include "machine/GameData.h"
#include "machine/MachineController.h"
#include "machine/PuzzleMachine.h"
#include "machine/PuzzleUtility.h"
#include "machine/presentation/PuzzleEffect.h"
#include "machine/presentation/PuzzleEffectConfig.h"
#include "machine/reels/PuzzleReel.h"
#include "machine/reels/PuzzleReelEffects.h"
#include "machine/symbols/PuzzleReelFrame.h"
#include "ui/audio/AudioManager.h"

using namespace engine;

COMPONENT_TYPE(BackgroundEffects)

namespace {

constexpr double kDragonDelay = 3, kDragonSeconds = 3.3;

MachineController& Machine() {
    return MachineController::Instance();
}

} // namespace

void BackgroundEffects::OnCreate() {
    Machine().EnterMachineEventHandle.Add(this, &BackgroundEffects::OnEnterMachine);
}

void BackgroundEffects::OnEnterMachine(const std::string&, CoreMachine&) {
    const BasicConfig& basic = Machine().BasicConfig();
    // An empty name gives a null node, which both forms of ShowBackgroundEffect take to mean that
    // the machine has no such effect.
    const auto create = [this](const std::string& name) {
        return name.empty() ? nullptr : PuzzleEffectConfig::Create(&GetNode(), "Effect/Prefab/" + name);
    };
    _effect = create(basic.BackgroundEffectPrefab);
    // The order has to follow the values of BackgroundType, since ShowBackgroundEffect casts a
    // position in this array to that type.
    _typedEffects = {
        create(basic.BackgroundEffectIdlePrefab),
        create(basic.BackgroundEffectSpinPrefab),
        create(basic.BackgroundEffectFreespinPrefab)};
    if (basic.BackgroundEffectStartOn)
        ShowBackgroundEffect(true);
    if (basic.BackgroundEffectMultiType)
        ShowBackgroundEffect(BackgroundType::Idle);
    Machine().StartSpinEventHandler.Add(this, &BackgroundEffects::OnStartSpin);
    Machine().EndSpinEventHandler.Add(this, &BackgroundEffects::OnEndSpin);
    if (basic.IsSpecialMachine)
        Machine().EndRoundEventHandler.Add(this, &BackgroundEffects::OnEndRound);
}

void BackgroundEffects::ShowBackgroundEffect(bool isShown) {
    if (!_effect)
        return;
    // Drops a show that is still waiting. Otherwise an effect hidden during its delay would light
    // up afterwards. A second show begins the delay anew: with 2 seconds, shows at 0 and 1 light
    // it at 3.
    _start.Stop();
    if (isShown) {
        const float delay = Machine().BasicConfig().BackgroundEffectStartDelay;
        _start = FrameTimer::Start(*this, delay, [this] { _effect->SetActive(true); });
    } else {
        _effect->SetActive(false);
    }
}

void BackgroundEffects::ShowBackgroundEffect(BackgroundType type) {
    for (int i = 0; Node * effect : _typedEffects) {
        if (effect)
            effect->SetActive(static_cast<BackgroundType>(i) == type);
        // Missing effects are counted too, so the ones after them keep their position and still
        // match their type.
        ++i;
    }
}

void BackgroundEffects::OnStartSpin() {
    const BasicConfig& basic = Machine().BasicConfig();
    // A respin leaves the typed effect as the end of the spin before it has set it.
    if (basic.BackgroundEffectMultiType && !Machine().GetCurSpinResult()->IsRespin)
        ShowBackgroundEffect(BackgroundType::Spin);
    // With NoRespin the single effect stays on through respins and closes at the next spin without
    // one. Max leaves it alone at the start of a spin, and other values close it each time.
    const bool isKept = basic.CloseBgEffectType == CloseBackgroundEffectType::NoRespin &&
        Machine().CoreMachine()->ShouldRespin();
    if (basic.CloseBgEffectType != CloseBackgroundEffectType::Max && !isKept)
        ShowBackgroundEffect(false);
}

void BackgroundEffects::OnEndSpin() {
    const BasicConfig& basic = Machine().BasicConfig();
    const CoreSpinResult& result = *Machine().GetCurSpinResult();
    const bool isFreeSpin = Machine().CoreMachine()->SmallGameState() == SmallGameState::FreeSpin;
    // In free spins the configured type applies whether or not BackgroundEffectMultiType is set.
    // Outside them, a machine without that setting gets Max, which shows none.
    if (isFreeSpin)
        ShowBackgroundEffect(basic.FreespinBackgroundEffectType);
    else
        ShowBackgroundEffect(basic.BackgroundEffectMultiType ? BackgroundType::Idle : BackgroundType::Max);
    if (basic.HideJackpotScoreWhenSmallGame)
        Machine().View()->ReelFrame().ShowJackpot(!isFreeSpin);

    const bool isHigh = result.NormalWinType == NormalWinType::High;
    // The two win cases only switch the effect on, so a spin without such a win leaves it as it
    // was, and closing is up to OnStartSpin. Respin sets it both ways.
    switch (basic.ShowBgEffectType) {
    case ShowBackgroundEffectType::HighOrSpecialWin:
        if (isHigh || PuzzleUtility::IsSpecialWin(Machine().GameData().WinType()))
            ShowBackgroundEffect(true);
        break;
    case ShowBackgroundEffectType::HighWin:
        if (isHigh)
            ShowBackgroundEffect(true);
        break;
    case ShowBackgroundEffectType::Respin:
        ShowBackgroundEffect(Machine().CoreMachine()->ShouldRespin());
        break;
    case ShowBackgroundEffectType::None:
    case ShowBackgroundEffectType::Max:
        break;
    }

    // The sound needs a win on a special machine, and the second symbol of the result must be one
    // that the table for Wild marks as matching.
    const SymbolConfig& symbols = Machine().MachineConfig().SymbolConfig;
    if (basic.IsSpecialMachine && result.Type == SpinResultType::Win &&
        symbols.GetMatching(SymbolType::Wild)[symbols.GetSymbol(*result.SymbolList[1].Data)])
        AudioManager::PlaySound(basic.SpecialAudio);
    // The step runs beside the round; this handler doesn't wait for it.
    if (basic.IsSpecialMachine && basic.RespinReelSpecialEffect && Machine().CoreMachine()->ShouldRespin())
        Start(ShowDragon());
}

// The light comes on 3 seconds after the spin has ended and goes out at 6.3. The reel is looked up
// once, before the waits, and has to live through both.
Step BackgroundEffects::ShowDragon() {
    PuzzleReelEffects& reel = Machine().View()->ReelList()[1]->Effects();
    co_await Seconds(kDragonDelay);
    reel.Show(ReelLight::Dragon, true);
    co_await Seconds(kDragonSeconds);
    reel.Show(ReelLight::Dragon, false);
}

// A win with a ratio of 0 counts as none here, so the type of the result alone doesn't keep the
// effect.
void BackgroundEffects::OnEndRound() {
    const CoreSpinResult& result = *Machine().GetCurSpinResult();
    if (result.Type != SpinResultType::Win || result.WinRatio == 0)
        Machine().View()->Effect().HideStrongSpecialSymbolEffect();
}
