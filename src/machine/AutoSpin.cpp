#include "machine/AutoSpin.h"

#include "events/AdEvents.h"
#include "events/DiceEvents.h"
#include "events/MachineEvents.h"
#include "events/SceneEvents.h"
#include "framework/FrameTimer.h"
#include "framework/TovrelEventManager.h"
#include "machine/GameData.h"
#include "machine/PuzzleConfig.h"
#include "machine/PuzzleMachine.h"
#include "machine/PuzzleUtility.h"
#include "machine/presentation/MachineBarBase.h"
#include "machine/presentation/PuzzleEffect.h"
#include "store/rules/ReviveActivityManager.h"
#include "utility/SystemUtility.h"

COMPONENT_TYPE(AutoSpin)

namespace {

constexpr float kWaitAfterSpecialWin = 29; // in auto spin; a touch ends it
constexpr float kWaitAfterWindows = 1;

MachineController& Controller() {
    return MachineController::Instance();
}

} // namespace

void AutoSpin::OnCreate() {
    TovrelEventManager& events = TovrelEventManager::instance();
    events.AddListener(this, &AutoSpin::OnEnterMainMap);
    events.AddListener(this, &AutoSpin::OnAllWindowsClose);
    events.AddListener(this, &AutoSpin::OnShowAds);
    events.AddListener(this, &AutoSpin::OnDiceShow);
    events.AddListener(this, &AutoSpin::OnDiceClose);
    ReviveActivityManager::Instance().OnTargetAchieveCall.Add(this, &AutoSpin::OnReviveOffer);
}

void AutoSpin::OnDestroy() {
    SystemUtility::EnableScreenSleep();
}

void AutoSpin::SetSpinMode(SpinMode mode) {
    if (std::exchange(Controller().Mode, mode) == mode)
        return;
    TovrelEventManager::instance().Raise(MachineStateChangeSpinModeEvent{mode});
    Controller().View()->MachineBar().SetSpinButtonState(mode);
    if (mode == SpinMode::Auto) {
        SystemUtility::DisableScreenSleep();
        return;
    }
    SystemUtility::EnableScreenSleep();
    CancelNextRound(); // after a big win it would come half a minute later and take a bet that nobody made
}

void AutoSpin::PlanNextRound() {
    const bool isAuto = Controller().Mode == SpinMode::Auto;
    if (_areDiceShown || (!isAuto && !Controller().SpinData.IsUserTriggeredNextSpin))
        return;
    const bool isSpecial = PuzzleUtility::IsSpecialWin(Controller().GameData().WinType());
    const float delay =
        isAuto && isSpecial ? kWaitAfterSpecialWin : Controller().PuzzleConfig->tryStartRoundDelay;
    _startRound = FrameTimer::Start(*this, delay, [] { Controller().View()->TryStartRound(); });
}

void AutoSpin::GoOn() {
    if (Controller().IsPlaying() && Controller().Mode == SpinMode::Auto &&
        Controller().State == MachineState::Idle)
        Controller().View()->TryStartRound();
}

void AutoSpin::OnEnterMainMap(const EnterMainMapSceneEvent&) {
    SetSpinMode(SpinMode::Normal);
    CancelNextRound();
}

void AutoSpin::OnAllWindowsClose(const AllPopWindowsCloseEvent&) {
    FrameTimer::Start(*this, kWaitAfterWindows, [this] { GoOn(); });
}

void AutoSpin::OnShowAds(const ADSShowEvent& event) {
    if (!event.IsPlaying)
        GoOn();
}

// The banner that offered the dice has switched auto spin off.
void AutoSpin::OnDiceShow(const DiceShowEvent&) {
    _areDiceShown = true;
    CancelNextRound();
    if (Controller().View()->Effect().PreSpinMode() == SpinMode::Auto)
        SetSpinMode(SpinMode::Auto);
}

void AutoSpin::OnDiceClose(const DiceCloseEvent&) {
    _areDiceShown = false;
    GoOn();
}

// Whoever has lost so much is to think before he bets again.
void AutoSpin::OnReviveOffer(const ReviveOffer&) {
    SetSpinMode(SpinMode::Normal);
}
