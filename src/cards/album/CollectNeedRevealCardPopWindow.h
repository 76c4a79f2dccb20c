#pragma once
#include "ui/windows/PopUpControler.h"

class AnimatorBehaviour;
class ObjectCurveMovement;

// A card that a spin has brought flies to those that wait to be revealed. No machine shows it yet; testers
// can look at it.
class CollectNeedRevealCardPopWindow : public PopUpControler {
    COMPONENT(CollectNeedRevealCardPopWindow, PopUpControler)
public:
    void Show() override;
    void Hide() override { Leave(/*isForGood=*/true); }

private:
    engine::Ref<AnimatorBehaviour> effect, target; // the card, and where it goes
    engine::Ref<ObjectCurveMovement> movement;
};
