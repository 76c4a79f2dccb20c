/*
 * Leads through a list of steps, one active at a time. Each step lifts its highlighted objects to
 * a high layer on entering and releases them on leaving, and its touch asks the guide for the
 * next.
 */
#include "missions/pass/PassGuide.h"

#include "engine/animation/Animator.h"
#include "engine/core/Node.h"

COMPONENT_TYPE(
    BasePassGuideStep, FIELD(highlightObjects), FIELD(onEnter), FIELD(onExit), OPERATION(GoToNextOnClick))
COMPONENT_TYPE(PassGuide, FIELD(stepList))

namespace {

constexpr int kAbove = 10000; // the layer of what is lifted; the step itself lies on the next one

} // namespace

void BasePassGuideStep::Enter(PassGuide& guide) {
    _passGuide = &guide;
    GetNode().SetActive(true);
    SetHighlight(true);
    engine::Invoke(onEnter);
}

void BasePassGuideStep::Exit() {
    GetNode().SetActive(false);
    SetHighlight(false);
    engine::Invoke(onExit);
}

void BasePassGuideStep::GoToNextOnClick() {
    if (GetNode().Get<engine::Animator>()->Progress() >= 1) // it has come: a double tap leaves none out
        _passGuide->GoToNextStep();
}

void BasePassGuideStep::SetHighlight(bool isOn) {
    for (const auto& object : highlightObjects) {
        object->hasLayer = isOn;
        object->layer = kAbove;
    }
}

// With three steps, the first call enters step 0 with nothing to leave. The third enters step 2
// and raises onFinished, while that step is still on show. The fourth leaves it and hides the
// guide.
void PassGuide::GoToNextStep() {
    const std::size_t next = _stepIndex++;
    if (next > 0 && next <= stepList.size())
        stepList[next - 1]->Exit();
    GetNode().SetActive(next < stepList.size());
    if (next < stepList.size())
        stepList[next]->Enter(*this);
    if (_stepIndex == stepList.size())
        onFinished.Raise();
}
