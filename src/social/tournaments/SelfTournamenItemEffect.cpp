/*
 * Switches an effect's node on for the length of its animation, in a routine started through
 * RoutineUtil, with one handle for each direction.
 */
#include "social/tournaments/SelfTournamenItemEffect.h"

#include "engine/animation/Animator.h"
#include "engine/core/Node.h"
#include "framework/RoutineUtil.h"

using namespace engine;

COMPONENT_TYPE(
    SelfTournamenItemEffect,
    FIELD(UpEffect),
    FIELD(DownEffect),
    OPERATION(ShowUpEffect),
    OPERATION(ShowDownEffect))

namespace {

Step Play(Ref<Animator> effect) {
    effect->GetNode().SetActive(false); // an effect that still runs begins anew
    effect->GetNode().SetActive(true);
    co_await Seconds(effect->Length());
    if (effect)
        effect->GetNode().SetActive(false);
}

void Restart(StepHandle& running, const Ref<Animator>& effect) {
    // Without the stop, the earlier run would wake in the middle of the new one and switch its
    // node off.
    running.Stop();
    running = RoutineUtil::StartRoutine(Play(effect));
}

} // namespace

void SelfTournamenItemEffect::ShowUpEffect() {
    Restart(_up, UpEffect);
}

void SelfTournamenItemEffect::ShowDownEffect() {
    Restart(_down, DownEffect);
}
