#pragma once
#include "engine/core/Component.h"

#include <string>
#include <vector>

namespace engine {
class Animator;
enum class ParameterKind;
} // namespace engine

// Hands parameters on to other animators, those of them that have one of this name and kind. Clips call it:
//
//   "events": [[0, "ConstTransmitTrigger", "open"], [0.5, "ConstTransmitInteger", "level", 3]]
class AnimationTransmitor : public engine::Component {
    COMPONENT(AnimationTransmitor, engine::Component)
public:
    void ConstTransmitTrigger(const std::string& name);
    void ConstEnableBool(const std::string& name);
    void ConstDisableBool(const std::string& name);
    void ConstTransmitInteger(const engine::Argument& event);
    void ConstTransmitFloat(const engine::Argument& event);

private:
    std::vector<engine::Animator*> Having(const std::string& parameter, engine::ParameterKind type) const;

    std::vector<engine::Ref<engine::Animator>> Animators;
};
