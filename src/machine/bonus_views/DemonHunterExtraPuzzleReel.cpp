/*
 * Moves a strip of monsters in two ways: OnFrame lets it creep while _isStandby holds, and SpinTo
 * runs a real spin to the first stop of a result. SpinTo leaves the flag cleared, so the monster
 * it halted on stays put until ResetAllExtraSymbol.
 */
#include "machine/bonus_views/DemonHunterExtraPuzzleReel.h"

#include "core/spin/CoreSpinResult.h"
#include "core/spin/ReelConfig.h"
#include "engine/core/World.h"
#include "machine/symbols/DemonHunterPuzzleSymbol.h"
#include "ui/audio/AudioManager.h"

using namespace engine;

COMPONENT_TYPE(DemonHunterExtraPuzzleReel, FIELD(_symbolTemplate), FIELD(_delta))

namespace {

constexpr float kFullSpeed = 0.55f; // share of a spin

} // namespace

void DemonHunterExtraPuzzleReel::InitAllSymbolList() {
    for (int stop = 0; stop < _coreReel->SymbolCount(); ++stop) {
        InitSingleSymbol(stop, _symbolTemplate);
        static_cast<DemonHunterPuzzleSymbol*>(_allSymbolList.back())->InitExtraReelPuzzleSymbol();
    }
}

void DemonHunterExtraPuzzleReel::OnFrame() {
    // Scaled by the frame time, so the pace doesn't depend on the frame rate: with a _delta of 6,
    // a frame of 1/30 second turns it by -12.
    if (_isStandby)
        Turn(-60 * _delta * static_cast<float>(World::Current().clock.Delta()));
}

Step DemonHunterExtraPuzzleReel::SpinTo(std::shared_ptr<const CoreSpinResult> result, float seconds) {
    _isStandby = false;
    SetResult(result, nullptr);
    Spin(result->Stops[0], SpinDirection::Down, seconds, [](PuzzleReel&) {});
    // For a spin of 2 seconds the reel begins to slow down after 1.1.
    co_await Seconds(kFullSpeed * seconds);
    SlowDown();
    co_await Until([this] { return IsReelStop(); });
}

DemonHunterPuzzleSymbol& DemonHunterExtraPuzzleReel::StopSymbol() const {
    return static_cast<DemonHunterPuzzleSymbol&>(GetOffsetMidAreaSymbol(0));
}

void DemonHunterExtraPuzzleReel::ResetAllExtraSymbol() {
    for (PuzzleSymbolBase* symbol : _allSymbolList)
        static_cast<DemonHunterPuzzleSymbol*>(symbol)->ResetExtraSymbolAnim();
    _isStandby = true;
}

void DemonHunterExtraPuzzleReel::SpinToLastSymbolCallback() {
    AudioManager::PlaySound(AudioType::StopReel);
}
