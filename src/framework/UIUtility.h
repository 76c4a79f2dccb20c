#pragma once
#include "engine/core/Node.h"

#include <string>

namespace engine {
class Animator;
struct ClipEvent;
} // namespace engine

// Makes views from templates, and finds out about views. Asset paths have no extension.
namespace UIUtility {

// A copy of a template, as a root if it has no parent. What is reset is as if it lay in the middle of its
// parent, unturned and in its own size. Null if there is no such template.
engine::Node* CreateObj(
    const std::string& assetPath,
    engine::Node* parent = nullptr,
    bool resetPosition = false,
    bool resetRotation = false,
    bool resetScale = false);

// A root with everything reset; the second one makes it only if there is no view yet.
engine::Node* InstantiateUI(const std::string& assetPath);
engine::Node* InstantiateUI(engine::Node* view, const std::string& assetPath);
engine::Node* OpenUIOrCreatOPen(engine::Node* view, const std::string& assetPath); // and shows it

// The view below a parent that has such a component, which may be hidden; made if there is none.
template <class T>
engine::Node* FindOrInstantiateUI(engine::Node* parent, const std::string& assetPath) {
    if (!parent)
        return nullptr;
    const T* found = parent->GetBelow<T>();
    return found ? &found->GetNode() : CreateObj(assetPath, parent, true, true, true);
}

// The first node of the game that lies at that name or path. Null if there is none.
engine::Node* FindObj(std::string_view path);

// On the reference screen, where touches are.
inline engine::Vec2 GetScreenPos(const engine::Node& view) {
    return view.WorldPosition();
}
// False if anything covers the view there, be it a child of its own.
bool CanObjectBeClickedNow(const engine::Node& view);

void DestroyAllChildren(const engine::Node& parent);
void ResetUIObject(engine::Node* view); // to its anchor, in its own size; null is ignored

// The first event of a clip that calls the operation; null if there is none, or no animator.
const engine::ClipEvent*
GetAnimationEvent(engine::Animator* animator, const std::string& clip, const std::string& operation);

} // namespace UIUtility
