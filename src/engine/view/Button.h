#pragma once
#include "engine/view/TouchTarget.h"

namespace engine {

class Button : public TouchTarget {
    COMPONENT(Button, TouchTarget)
public:
    bool interactable = true;
    Calls onClick;   // set by templates
    Event<> clicked; // for code

    void OnRelease(Vec2 point, bool inside) override;
};

} // namespace engine
