/*
 * Turns the tower's reel to a given result and stages what goes with it: sound, chains, the
 * background and the size of the tower. A round calls StartExtraReelSpin, then LockStopSymbol,
 * then ResetExtraReelState, and the stopped symbol is read before the reset. The tower's layer and
 * its return to normal size are driven separately, by WinScrollEffect events.
 */
#include "machine/bonus_views/PuzzleDemonHunterExtraReel.h"

#include "core/spin/MachineConfig.h"
#include "engine/animation/Animator.h"
#include "engine/animation/Tween.h"
#include "engine/core/Node.h"
#include "events/MachineEvents.h"
#include "framework/TovrelEventManager.h"
#include "machine/MachineController.h"
#include "machine/bonus_views/DemonHunterExtraPuzzleReel.h"
#include "machine/symbols/DemonHunterPuzzleSymbol.h"
#include "ui/audio/AudioManager.h"

using namespace engine;

COMPONENT_TYPE(
    PuzzleDemonHunterExtraReel,
    FIELD(_puzzleReel),
    FIELD(_scaleTowerObj),
    FIELD(_upWindowChains),
    FIELD(_downWindowChains),
    FIELD(_extraReelEffect),
    FIELD(_monsterBacks))

namespace {

constexpr float kSpinTime = 2.6f, kSwellTime = 3, kEmphasizeTime = 0.2f, kBackTime = 0.2f, kAfterStop = 0.5f;
constexpr Vec3 kSpinScale{1.2f, 1.2f, 1}, kEmphasizeScale{1.3f, 1.3f, 1};

} // namespace

void PuzzleDemonHunterExtraReel::InitExtraReel(PuzzleMachine& machine) {
    _puzzleReel->Init(machine, MachineController::Instance().MachineConfig().ReelConfig.GetExtraReel());
    ShowMonsterBack("");
    TovrelEventManager::instance().AddListener(this, &PuzzleDemonHunterExtraReel::ChangeTowerHierarchy);
}

DemonHunterPuzzleSymbol& PuzzleDemonHunterExtraReel::StopSymbol() const {
    return _puzzleReel->StopSymbol();
}

Step PuzzleDemonHunterExtraReel::StartExtraReelSpin(std::shared_ptr<const CoreSpinResult> result) {
    _extraReelEffect->Play("Show");
    AudioManager::PlaySound(
        AudioType::M87_ScrollInSG,
        /*loop=*/true,
        AudioManager::GetVolumByAudioType(AudioType::M87_ScrollInSG));
    // Not awaited, and longer than the spin time, 3 seconds against 2.6. The tower can still be
    // growing when the reel stops, and StopExtraReel then replaces this change with its own.
    Swell(kSpinScale, kSwellTime);
    co_await _puzzleReel->SpinTo(result, kSpinTime);
    StopExtraReel();
    co_await Seconds(kAfterStop);
}

void PuzzleDemonHunterExtraReel::StopExtraReel() {
    // The sound was started as a loop and would otherwise go on after the stop.
    AudioManager::StopSound(AudioType::M87_ScrollInSG);
    AudioManager::PlayOwnSound(AudioType::M87_Chains);
    _upWindowChains->Play("lock");
    _downWindowChains->Play("lock");
    _extraReelEffect->Play("Emphasize");
    Swell(kEmphasizeScale, kEmphasizeTime);
    ShowMonsterBack(StopSymbol().Symbol().Data->name);
}

Step PuzzleDemonHunterExtraReel::LockStopSymbol() {
    // Both chains begin to lock at the same moment, so watching the upper one is enough.
    // StopExtraReel must have started them before.
    co_await Until([chains = _upWindowChains] { return chains->Progress() >= 1; });
    co_await StopSymbol().StartExtraWinEffect();
}

// On top of what the hunt darkens, and back to its place.
void PuzzleDemonHunterExtraReel::ChangeTowerHierarchy(const WinScrollEffect& event) {
    GetNode().hasLayer = event.ShowTower;
    GetNode().layer = 1;
    if (!event.ShowTower)
        Swell({1, 1, 1}, kBackTime);
}

// Leaves the scale alone; the tower shrinks only on an event with ShowTower false.
void PuzzleDemonHunterExtraReel::ResetExtraReelState() {
    ShowMonsterBack("");
    _upWindowChains->Play("idle");
    _downWindowChains->Play("idle");
    _extraReelEffect->Play("Hide");
    _puzzleReel->ResetAllExtraSymbol();
}

void PuzzleDemonHunterExtraReel::ShowMonsterBack(const std::string& monster) {
    for (const auto& back : _monsterBacks)
        back->SetActive(back->Name() == monster);
}

void PuzzleDemonHunterExtraReel::Swell(Vec3 scale, float seconds) {
    // Without this an unfinished change would go on setting the same scale against the new one.
    _swelling.Stop();
    _swelling = Start(ScaleTo(_scaleTowerObj, scale, seconds));
}
