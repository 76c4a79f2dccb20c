#pragma once
#include "engine/core/Component.h"

#include <string>

namespace engine {
class Animator;
}

// Base of what happens while an animator is in one of its states. For further states of the same animator put
// it on nodes below.
class AnimatorState : public engine::Component {
    COMPONENT(AnimatorState, engine::Component)
public:
    void OnCreate() override;
    void Check(std::vector<std::string>& problems) override;

protected:
    virtual void OnStateEnter() = 0;
    virtual void OnStateExit() = 0;

    engine::Ref<engine::Animator> _animator;

private:
    std::string _state;
};
