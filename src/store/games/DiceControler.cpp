/*
 * Plays the clips of one or two dice and puts the faces on them. Play waits for two events of its
 * clip: at the first it sets the faces for the given total, and at the second it ends, so a caller
 * that awaits it goes on once the dice lie still.
 */
#include "store/games/DiceControler.h"

#include "engine/animation/Animator.h"
#include "engine/core/Node.h"
#include "store/rules/DiceHelper.h"
#include "ui/effects/DiceCube.h"

using namespace engine;

COMPONENT_TYPE(
    DiceControler, FIELD(PlayDiceAnimator), FIELD(Dices), CLIP_EVENT(OnInTheAir), CLIP_EVENT(OnLieStill))

void DiceControler::Wait(int diceCount) {
    for (const auto& dice : Dices)
        dice->Show(6);
    PlayDiceAnimator->Play(diceCount > 1 ? "MultipleIdle" : "SingleIdle");
}

void DiceControler::ShowDice(int diceCount) {
    PlayDiceAnimator->Play(diceCount > 1 ? "ShowSecondDice" : "HideSecondDice");
}

Step DiceControler::Play(int total, int diceCount) {
    PlayDiceAnimator->Play(diceCount > 1 ? "MultipleDice" : "SingleDice");
    co_await PlayDiceAnimator->NextEvent("OnInTheAir");
    const std::vector<int> faces = DiceHelper::CalculateResultByDiceCount(diceCount, total);
    // Faces go to the dice by index, so Dices must hold at least as many.
    for (std::size_t i = 0; i < faces.size(); ++i)
        Dices[i]->Show(faces[i]);
    co_await PlayDiceAnimator->NextEvent("OnLieStill");
}
