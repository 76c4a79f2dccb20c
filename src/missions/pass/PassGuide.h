#pragma once
#include "engine/core/Component.h"
#include "engine/core/Event.h"
#include "engine/core/TypeInfo.h"

#include <vector>

class PassGuide;

// A step of the guide: what it says, and what it lifts above the darkened window.
class BasePassGuideStep : public engine::Component {
    COMPONENT(BasePassGuideStep, engine::Component)
public:
    void Enter(PassGuide& guide);
    void Exit();
    void GoToNextOnClick();

private:
    void SetHighlight(bool isOn);

    std::vector<engine::Ref<engine::Node>> highlightObjects;
    engine::Calls onEnter, onExit; // such as the missions that it is about
    engine::Ref<PassGuide> _passGuide;
};

// Explains the mission window, a step at a time.
class PassGuide : public engine::Component {
    COMPONENT(PassGuide, engine::Component)
public:
    void GoToNextStep();        // also to the first one
    engine::Event<> onFinished; // the last one has begun

private:
    std::vector<engine::Ref<BasePassGuideStep>> stepList;
    std::size_t _stepIndex = 0; // of the next one
};
