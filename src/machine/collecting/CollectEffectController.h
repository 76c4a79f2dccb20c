#pragma once
#include "engine/core/Component.h"

// The effects at a meter for things to collect. Machines name them, and may lack any.
class CollectEffectController : public engine::Component {
    COMPONENT(CollectEffectController, engine::Component)
public:
    void Init();
    void ShowCollectEffect(engine::Vec2 place); // in the world, where one has arrived
    void ShowCompleteEffect(bool isShown);      // as long as the meter is full
    void ShowCollectHintEffect(bool isShown);   // that more are wanted
    void UpdateCollectHintEffect(engine::Vec2 place);

private:
    engine::Node *_collectEffect = nullptr, *_completeEffect = nullptr, *_hintEffect = nullptr;
};
