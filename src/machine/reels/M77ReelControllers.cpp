/*
 * Lights up a reel that stops with a wild in its result, and puts the light out when the next spin
 * starts. Both components follow the same course: Init and StartRoll hide the animator's node
 * after the base class has had its turn, and StopRoll passes the reel index and the result to
 * ShineForWild, which alone switches a light on.
 */
#include "machine/reels/M77ReelControllers.h"

#include "core/spin/CoreSpinResult.h"
#include "core/spin/MachineConfig.h"
#include "engine/animation/Animator.h"
#include "engine/core/Node.h"
#include "machine/MachineController.h"
#include "machine/reels/PuzzleReel.h"
#include "ui/audio/AudioManager.h"

using namespace engine;

COMPONENT_TYPE(M77ReelBgController, FIELD(ReelBgAnim))
COMPONENT_TYPE(M77ReelSymbolController, FIELD(ReelSymbolAnim))

namespace {

constexpr const char* kSpecialSymbolName = "Wildx2";
constexpr const char* kChangeRedAnimName = "Red";
constexpr const char* kChangeBlueAnimName = "Blue";

// The topmost wild counts; false if the reel shows none.
bool ShineForWild(Animator& light, int reel, const CoreSpinResult& result) {
    const MachineConfig& machine = MachineController::Instance().MachineConfig();
    const SingleReel& strip = machine.ReelConfig.GetSingleReel(reel);
    // The rows are worked out from the result and the strip, not from the symbols on screen.
    for (const int stop : strip.GetVisibleStopIndexes(result.Stops[reel])) {
        const SymbolData& symbol = machine.SymbolConfig.GetSymbolData(strip.GetSymbol(stop));
        if (symbol.symbolType != SymbolType::Wild)
            continue;
        light.GetNode().SetActive(true);
        // The name has to match exactly: Wildx2 gives Red, a wild of another name gives Blue.
        light.SetTrigger(symbol.name == kSpecialSymbolName ? kChangeRedAnimName : kChangeBlueAnimName);
        return true;
    }
    return false;
}

} // namespace

void M77ReelBgController::Init(const PuzzleReel& reel) {
    ReelBgControllerBase::Init(reel);
    ReelBgAnim->GetNode().SetActive(false);
}

void M77ReelBgController::StartRoll(const std::shared_ptr<const CoreSpinResult>& result) {
    ReelBgControllerBase::StartRoll(result);
    ReelBgAnim->GetNode().SetActive(false);
}

void M77ReelBgController::StopRoll() {
    // The sound is played here and not by the symbol controller, so a reel with both lights plays
    // it once.
    if (ShineForWild(*ReelBgAnim, _reel->ReelIndex(), *_result))
        AudioManager::PlaySound(AudioType::M77_HitWild);
}

void M77ReelSymbolController::Init(const PuzzleReel& reel) {
    ReelSymbolControllBase::Init(reel);
    ReelSymbolAnim->GetNode().SetActive(false);
}

void M77ReelSymbolController::StartRoll(const std::shared_ptr<const CoreSpinResult>& result) {
    ReelSymbolControllBase::StartRoll(result);
    ReelSymbolAnim->GetNode().SetActive(false);
}

void M77ReelSymbolController::StopRoll() {
    ShineForWild(*ReelSymbolAnim, _reel->ReelIndex(), *_result);
}
