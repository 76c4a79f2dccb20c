#include "machine/bonus_views/PuzzleFixedBonusReSpinView.h"

#include "core/features/CoreFixedBonusRespin.h"
#include "engine/core/Node.h"
#include "events/MachineEvents.h"
#include "framework/TovrelEventManager.h"
#include "machine/PuzzleMachine.h"
#include "machine/presentation/PuzzleEffect.h"
#include "machine/reels/PuzzleReel.h"
#include "machine/symbols/PuzzleReelFrame.h"
#include "ui/audio/AudioManager.h"

using namespace engine;

COMPONENT_TYPE(PuzzleFixedBonusReSpinView, FIELD(_respinSign))

namespace {

constexpr float kRemind = 0.9f, kHold = 0.5f; // seconds before a respin
constexpr float kBeforeWin = 0.4f, kWin = 1.6f, kReadSum = 1, kAfterBlanks = 0.4f;

MachineController& Controller() {
    return MachineController::Instance();
}

} // namespace

Step PuzzleFixedBonusReSpinView::Play(CoreSmallGameBase* core, std::uint64_t, Ref<PuzzleMachine> machine) {
    Enter(machine, core->SmallGameState);
    for (const auto& spin : static_cast<const CoreFixedBonusRespin*>(core)->SpinResultList()) {
        co_await HoldForRespin(&spin);
        co_await Spin(&spin);
    }
    Leave();
}

void PuzzleFixedBonusReSpinView::Enter(Ref<PuzzleMachine> machine, SmallGameState state) {
    _machine = machine;
    _state = state;
    _winAmount = 0;
    _respinSign->SetActive(false);
    GetNode().SetActive(true);
    _machine->ReelFrame().ShowTitle(false);
    _machine->SpinManager().DoStateIn(_state);
}

void PuzzleFixedBonusReSpinView::Leave() {
    Release();
    _machine->EndLastSpinEffect();
    _machine->SpinManager().DoStateOut(_state);
    _machine->ReelFrame().ShowTitle(true);
    GetNode().SetActive(false);
}

Step PuzzleFixedBonusReSpinView::HoldForRespin(const RepidHitPuzzleSpinResult* holder) {
    _machine->EndLastSpinEffect();
    _machine->SpinManager().DoBeforeStartSpin(_state);
    _respinSign->SetActive(true);
    AudioManager::PlaySound(AudioType::M70_RespinAnim);
    co_await Seconds(kRemind);
    for (const CoreSymbol& symbol : holder->FixedSymbol)
        _machine->ReelList()[symbol.ReelIndex()]->ShowReelSymbolEffect(
            symbol.SymbolOffset - 1, symbol.Data->symbolType, /*hasBorder=*/true, "Land");
    co_await Seconds(kHold);
}

Step PuzzleFixedBonusReSpinView::Spin(const RepidHitPuzzleSpinResult* spin) {
    Controller().SetCoreSpinResult(spin->Result);
    _machine->SpinManager().StartFixedBonusRespinReels(
        spin->Result, std::make_shared<RepidHitPuzzleSpinResult>(*spin));
    co_await _machine->HearReels();
    _respinSign->SetActive(false);
    Release();
    if (spin->Result->WinAmount > 0)
        co_await ShowWin(spin);
    else
        co_await Seconds(kAfterBlanks);
}

Step PuzzleFixedBonusReSpinView::ShowWin(const RepidHitPuzzleSpinResult* spin) {
    if (spin->IsJackpotWin) {
        for (const auto& reel : _machine->ReelList())
            _machine->SpinManager().DoSettle(reel->ReelIndex(), _state);
        AudioManager::PlaySound(AudioType::M70_JackpotTip);
    }
    co_await Seconds(kBeforeWin);
    _machine->SmallGameSettle(spin->Result);
    const std::uint64_t before = _winAmount;
    _winAmount += spin->Result->WinAmount;
    TovrelEventManager::instance().Raise(
        NumberChangeEvent{NumberChangeEventType::Type_WinAmount, before, _winAmount, Controller().Name()});
    const float reading = _machine->Effect().IsShowingSpecialWinEffect() ? kReadSum : 0;
    co_await Seconds(std::max(kWin, Controller().SpinData.GetPostSpinWaitTime() + reading));
}

void PuzzleFixedBonusReSpinView::Release() {
    for (const auto& reel : _machine->ReelList())
        reel->ResetReelSymbolEffect();
}
