#pragma once
#include "engine/core/Component.h"

// A bubble that goes by itself.
class PassTipBubbleItem : public engine::Component {
    COMPONENT(PassTipBubbleItem, engine::Component)
public:
    void Play();
    void OnFrame() override;

private:
    int duration = 5; // seconds
    double _time = 0; // for which it still shows
};
