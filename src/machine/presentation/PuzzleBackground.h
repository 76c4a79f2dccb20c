#pragma once
#include "engine/core/Component.h"

struct BackgroundShowEffectEvent;
struct ReelStartSpinEvent;

// What a machine's backdrop itself lights up: a short glow as the reels start, or instead of it an effect for
// as long as a bonus game asks for it.
class PuzzleBackground : public engine::Component {
    COMPONENT(PuzzleBackground, engine::Component)
public:
    void OnCreate() override;

private:
    void OnReelStartSpin(const ReelStartSpinEvent&);
    void OnShowEffect(const BackgroundShowEffectEvent& event);

    engine::Ref<engine::Node> _bgEffect, _spinEffect;
};
