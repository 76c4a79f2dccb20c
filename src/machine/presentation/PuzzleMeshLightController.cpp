#include "machine/presentation/PuzzleMeshLightController.h"

#include "events/MachineEvents.h"
#include "framework/TovrelEventManager.h"
#include "machine/presentation/MeshLight.h"

using namespace engine;

COMPONENT_TYPE(
    PuzzleMeshLightController,
    FIELD(_outline),
    FIELD(_strips),
    FIELD(_outlineColor),
    FIELD(_stripColor),
    FIELD(_hypeColors),
    FIELD(_highWinColors),
    FIELD(_freeSpinColors),
    FIELD(_period))

namespace {

constexpr Color kDark{0, 0, 0, 0};

} // namespace

void PuzzleMeshLightController::OnCreate() {
    TovrelEventManager::instance().AddListener(this, &PuzzleMeshLightController::OnEffectStateChange);
}

void PuzzleMeshLightController::OnStart() {
    Show(_outlineColor, _stripColor);
}

void PuzzleMeshLightController::OnEffectStateChange(const MeshLightStateChangeEvent& event) {
    if (_isFreeSpin)
        return;
    Show(_outlineColor, _stripColor);
    switch (event.State) {
    case MeshLightState::None:
        Show(kDark, kDark);
        break;
    case MeshLightState::PuzzleHype:
        _outline->Play(LightPattern::Flow, _hypeColors, _period);
        for (std::size_t side : {2, 3}) // of the last reel
            _strips[side]->Play(LightPattern::Flow, _hypeColors, _period);
        break;
    case MeshLightState::PuzzleHighWin:
        _outline->Play(LightPattern::Flicker, _highWinColors, _period);
        for (const auto& strip : _strips)
            strip->Play(LightPattern::Twinkle, _highWinColors, _period);
        break;
    case MeshLightState::PuzzleFreeSpinStart:
        _isFreeSpin = true;
        _outline->Play(LightPattern::Flow, _freeSpinColors, _period);
        for (const auto& strip : _strips)
            strip->Play(LightPattern::Flow, _freeSpinColors, _period);
        break;
    case MeshLightState::PuzzleEnter:
    case MeshLightState::PuzzleIdle:
    case MeshLightState::PuzzleSpin:
    case MeshLightState::PuzzleSuperSymbol:
    case MeshLightState::PuzzleLowWin:
    case MeshLightState::PuzzleFreeSpin:
    case MeshLightState::PuzzleBigWin:
        break;
    }
}

void PuzzleMeshLightController::EndFreeSpin() {
    if (std::exchange(_isFreeSpin, false))
        Show(_outlineColor, _stripColor);
}

void PuzzleMeshLightController::Show(Color outline, Color strips) {
    _outline->Show(outline);
    for (const auto& strip : _strips)
        strip->Show(strips);
}
