#pragma once
#include "engine/core/Component.h"

// How a switch looks. Whoever knows what it switches says whether it is on.
class ChangeObjectButton : public engine::Component {
    COMPONENT(ChangeObjectButton, engine::Component)
public:
    void UpdateButtonState(bool isOpen);

private:
    engine::Ref<engine::Node> OpenObject, CloseObject;
};
