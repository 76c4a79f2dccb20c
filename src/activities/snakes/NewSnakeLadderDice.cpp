/*
 * Shows the die with a given number, plays its clip and hides it again when the clip has ended.
 */
#include "activities/snakes/NewSnakeLadderDice.h"

#include "engine/animation/Animator.h"
#include "engine/core/Node.h"
#include "engine/core/Step.h"
#include "ui/effects/DiceCube.h"

using namespace engine;

COMPONENT_TYPE(
    NewSnakeLadderDice,
    FIELD(_animator),
    FIELD(_dice),
    FIELD(_goldLight),
    FIELD(_goldColor),
    CLIP_EVENT(OnAnimEnd))

Step NewSnakeLadderDice::Roll(int number, bool isGold) {
    _dice->Show(number);
    // Set on each roll, since the gold of an earlier one would otherwise stay.
    _dice->color = isGold ? _goldColor : Color();
    _goldLight->SetActive(isGold);
    GetNode().SetActive(true); // the animator begins with its roll
    co_await _animator->NextEvent("OnAnimEnd");
    GetNode().SetActive(false);
}
