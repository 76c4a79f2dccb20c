#include "machine/presentation/SpecialReelBackController.h"

#include "engine/animation/Animator.h"

COMPONENT_TYPE(SpecialReelBackController, FIELD(_animator))

void SpecialReelBackController::Play(const std::string& clip) {
    _animator->Play(clip);
}

void SpecialReelBackController::PlayTrigger(const std::string& trigger) {
    _animator->SetTrigger(trigger);
}
