#include "machine/features/RespinGames.h"

#include "core/features/CoreSmallGameController.h"
#include "framework/FrameTimer.h"
#include "machine/GameData.h"
#include "machine/PuzzleConfig.h"
#include "machine/PuzzleMachine.h"
#include "machine/bonus_views/BonusView.h"
#include "machine/features/ViewGames.h"
#include "machine/presentation/PuzzleEffect.h"

using namespace engine;

using enum PrizeRule::Moment;

namespace {

constexpr float kRandomSpinEffect = 1.5f;

MachineController& Controller() {
    return MachineController::Instance();
}

void AskWhetherItEnds() {
    CoreSmallGameController::Instance().CheckSwitchSmallGameState(
        *Controller().CoreMachine(), SmallGameMomentType::Front);
}

void BeginBarAnew(PuzzleMachine& machine) {
    machine.EndLastSpinEffect();
    Controller().GameData().BeginSmallGame();
}

// The spins of the view are paid with its prize.
Step PlayHeldSymbols(Ref<PuzzleMachine> machine) {
    co_await PlayBonusView(machine, {BeforeView});
    machine->SetResultPaid();
    AskWhetherItEnds();
}

} // namespace

Step PayBeforeGame(Ref<PuzzleMachine> machine, bool beginsBarAnew) {
    if (!machine->CheckAddWinAmount())
        co_return;
    machine->Effect().StartWinEffectWithOutSpecialEffect(
        Controller().GameData().WinType(), NormalWinType::None, /*shouldRespin=*/false, true);
    co_await Seconds(Controller().PuzzleConfig->GetNumberTickTime());
    if (beginsBarAnew)
        BeginBarAnew(*machine);
}

// Each respin multiplies its win by more than the one before. The view shows it beside the round.
Step PerformReSpin(Ref<PuzzleMachine> machine) {
    if (BonusView* view = machine->Views().Find(SmallGameState::ReSpinRatio))
        machine->Start(view->Play(
            CoreSmallGameController::Instance().PlayedSmallGame(),
            Controller().GameData().BetAmount(),
            machine));
    co_return;
}

Step PerformRandomSpin(Ref<PuzzleMachine> machine) {
    if (Controller().CoreMachine()->LastSmallGameState() == SmallGameState::RandomSpin)
        co_return;
    machine->Effect().StartSmallGameEffect();
    FrameTimer::Start(*machine, kRandomSpinEffect, [machine] { machine->Effect().EndSmallGameEffect(); });
}

Step PerformNinelineRespin(Ref<PuzzleMachine> machine) {
    co_await PayBeforeGame(machine);
    co_await PlayBonusView(machine, {BeforeView, "NinelineRespin"});
    AskWhetherItEnds(); // a jackpot that its last spin has won is paid with the round
}

Step PerformBonusRespin(Ref<PuzzleMachine> machine) {
    co_await PayBeforeGame(machine);
    co_await PlayHeldSymbols(machine);
}

// It may follow BonusRespin, whose last spin has been paid and shown.
Step PerformBonusFewTimesRespin(Ref<PuzzleMachine> machine) {
    if (machine->CheckAddWinAmount()) {
        co_await Seconds(machine->PresentWin());
        BeginBarAnew(*machine);
    }
    co_await PlayHeldSymbols(machine);
}
