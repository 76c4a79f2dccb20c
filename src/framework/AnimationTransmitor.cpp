/*
 * Passes a parameter named by a clip event on to the animators of a list. Each operation asks
 * Having for those that own a parameter of that name and kind and sets the value on them alone, so
 * the list may mix animators with different parameters. Where none has it, nothing happens.
 */
#include "framework/AnimationTransmitor.h"

#include "framework/AnimatorExtension.h"

using namespace engine;

COMPONENT_TYPE(
    AnimationTransmitor,
    FIELD(Animators),
    OPERATION(ConstTransmitTrigger),
    OPERATION(ConstEnableBool),
    OPERATION(ConstDisableBool),
    OPERATION(ConstTransmitInteger),
    OPERATION(ConstTransmitFloat))

void AnimationTransmitor::ConstTransmitTrigger(const std::string& name) {
    for (Animator* animator : Having(name, ParameterKind::Trigger))
        animator->SetTrigger(name);
}

void AnimationTransmitor::ConstEnableBool(const std::string& name) {
    for (Animator* animator : Having(name, ParameterKind::Bool))
        animator->SetBool(name, true);
}

void AnimationTransmitor::ConstDisableBool(const std::string& name) {
    for (Animator* animator : Having(name, ParameterKind::Bool))
        animator->SetBool(name, false);
}

void AnimationTransmitor::ConstTransmitInteger(const Argument& event) {
    // The event's text names the parameter and its number is the value; the cast drops a fraction,
    // so 2.9 sets 2.
    for (Animator* animator : Having(event.text, ParameterKind::Int))
        animator->SetInt(event.text, static_cast<int>(event.number));
}

void AnimationTransmitor::ConstTransmitFloat(const Argument& event) {
    for (Animator* animator : Having(event.text, ParameterKind::Float))
        animator->SetFloat(event.text, static_cast<float>(event.number));
}

std::vector<Animator*> AnimationTransmitor::Having(const std::string& parameter, ParameterKind type) const {
    std::vector<Animator*> result;
    for (Animator* animator : Animators) {
        // An entry may be empty, so it is tested before it is dereferenced.
        if (animator && AnimatorExtensions::HasParameterOfType(*animator, parameter, type))
            result.push_back(animator);
    }
    return result;
}
