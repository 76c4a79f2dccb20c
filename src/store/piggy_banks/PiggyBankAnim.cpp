/*
 * Turns a state into an animator parameter and plays the sounds that the running clip asks for by
 * method name.
 */
#include "store/piggy_banks/PiggyBankAnim.h"

#include "engine/animation/Animator.h"
#include "ui/audio/AudioManager.h"

COMPONENT_TYPE(
    PiggyBankAnim,
    FIELD(_animator),
    CLIP_EVENT(PlayPiggyBankFakeOpenSound),
    CLIP_EVENT(OnPiggyBankBreak),
    CLIP_EVENT(OnPanelPop),
    CLIP_EVENT(OnBreakEnd))

void PiggyBankAnim::Show(State state) {
    _animator->SetInt("state", static_cast<int>(state));
}

// Length times the part still to play: a 2-second clip at progress 0.25 has 1.5 seconds left.
float PiggyBankAnim::SecondsLeft() const {
    return _animator->Length() * static_cast<float>(1 - _animator->Progress());
}

void PiggyBankAnim::PlayPiggyBankFakeOpenSound() {
    AudioManager::PlaySound(AudioType::PiggyBankFakeOpen);
}

void PiggyBankAnim::OnPiggyBankBreak() {
    AudioManager::PlaySound(AudioType::PiggyBankOpen);
}
