/*
 * Creates an animated effect behind each reel and lets others show it or change its clip by reel
 * index. If the machine names no effect, the list of animators stays empty and the calls do
 * nothing.
 */
#include "machine/symbols/ChiliPuzzleReelBackGroup.h"

#include "core/spin/BasicConfig.h"
#include "engine/animation/Animator.h"
#include "engine/core/Node.h"
#include "machine/MachineController.h"
#include "machine/presentation/PuzzleEffectConfig.h"

using namespace engine;

COMPONENT_TYPE(ChiliPuzzleReelBackGroup, FIELD(_bgsParent))

void ChiliPuzzleReelBackGroup::OnCreate() {
    PuzzleReelBackGroup::OnCreate();
    MachineController& machine = MachineController::Instance();
    const std::string& effect = machine.BasicConfig().ReelBgEffect;
    if (effect.empty())
        return;
    // The animators are added in the order of their parents, so the same reel index fits both
    // lists.
    for (const auto& parent : _bgsParent)
        _bgsAnimator.push_back(
            PuzzleEffectConfig::Create(parent, "Effect/Prefab/" + effect)->GetBelow<Animator>());
    machine.EndSpinEventHandler.Add(this, &ChiliPuzzleReelBackGroup::HideBgsEffects);
}

void ChiliPuzzleReelBackGroup::HideBgsEffects() {
    for (int reel = 0; reel < std::ssize(_bgsAnimator); ++reel)
        ShowBgsEffect(reel, false);
}

void ChiliPuzzleReelBackGroup::ShowBgsEffect(int reelIndex, bool isShown) {
    if (!_bgsAnimator.empty())
        _bgsAnimator[reelIndex]->GetNode().SetActive(isShown);
}

void ChiliPuzzleReelBackGroup::SetBgsAnimator(int reelIndex, bool isSpining, bool isHyping) {
    // Hype takes precedence: with both flags set HypeIdle plays, and with neither Idle does.
    if (!_bgsAnimator.empty())
        _bgsAnimator[reelIndex]->Play(isHyping ? "HypeIdle" : isSpining ? "Spin" : "Idle");
}
