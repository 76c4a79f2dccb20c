/*
 * Plays a curtain as two steps to wait for. Closing shows the node first and ends at the
 * skeleton's event OnClosed; opening hides the node only after OnOpened.
 */
#include "ui/effects/ChangeCasinosCurtain.h"

#include "engine/animation/Skeleton.h"
#include "engine/core/Node.h"
#include "ui/audio/AudioManager.h"

COMPONENT_TYPE(ChangeCasinosCurtain, FIELD(CurtainBehaviour))

engine::Step ChangeCasinosCurtain::CloseCurtain() {
    GetNode().SetActive(true);
    AudioManager::PlaySound(AudioType::Curtain);
    CurtainBehaviour->Play("close", /*loop=*/false);
    co_await CurtainBehaviour->NextEvent("OnClosed");
}

engine::Step ChangeCasinosCurtain::OpenCurtain() {
    CurtainBehaviour->Play("open", /*loop=*/false);
    co_await CurtainBehaviour->NextEvent("OnOpened");
    GetNode().SetActive(false);
}
