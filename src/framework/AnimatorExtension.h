#pragma once
#include "engine/animation/Animator.h"

#include <string>

namespace AnimatorExtension {

// In seconds; 0 without an animator or such a clip.
inline float GetAnimatorClipLengthByName(engine::Animator* animator, const std::string& clipName) {
    return animator ? animator->LengthOf(clipName) : 0;
}

} // namespace AnimatorExtension

namespace AnimatorExtensions {

inline bool
HasParameterOfType(engine::Animator& animator, const std::string& name, engine::ParameterKind type) {
    return animator.HasParameter(name, type);
}

} // namespace AnimatorExtensions
