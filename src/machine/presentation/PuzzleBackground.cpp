#include "machine/presentation/PuzzleBackground.h"

#include "engine/core/Node.h"
#include "events/MachineEvents.h"
#include "framework/TovrelEventManager.h"

COMPONENT_TYPE(PuzzleBackground, FIELD(_bgEffect), FIELD(_spinEffect))

void PuzzleBackground::OnCreate() {
    OnShowEffect({false});
    TovrelEventManager::instance().AddListener(this, &PuzzleBackground::OnReelStartSpin);
    TovrelEventManager::instance().AddListener(this, &PuzzleBackground::OnShowEffect);
}

void PuzzleBackground::OnReelStartSpin(const ReelStartSpinEvent&) {
    if (_bgEffect->IsActiveSelf())
        return;
    for (const bool isShown : {false, true}) // from its beginning
        _spinEffect->SetActive(isShown);
}

void PuzzleBackground::OnShowEffect(const BackgroundShowEffectEvent& event) {
    _spinEffect->SetActive(false);
    _bgEffect->SetActive(event.CanShow);
}
