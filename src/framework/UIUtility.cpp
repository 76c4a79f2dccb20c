/*
 * Makes views from templates, and finds, resets, clears and hit-tests nodes. InstantiateUI and
 * OpenUIOrCreatOPen make their views through CreateObj, which logs a failure and returns null;
 * that null is passed on, so callers have to check for it. Searches and hit tests work on the
 * current world.
 */
#include "framework/UIUtility.h"

#include "engine/animation/Animator.h"
#include "engine/core/Template.h"
#include "engine/core/World.h"
#include "engine/view/DrawOrder.h"
#include "framework/LogUtility.h"

using namespace engine;

Node* UIUtility::CreateObj(
    const std::string& assetPath, Node* parent, bool resetPosition, bool resetRotation, bool resetScale) {
    Node* view = Instantiate(assetPath + Template::kExtension, parent);
    if (!view) {
        LogUtility::Log("CreateObj failed path = ", assetPath);
        return nullptr;
    }
    if (resetPosition) {
        view->SetPosition({});
        view->SetLocalPosition({}); // wherever its anchor is
    }
    if (resetRotation)
        view->SetRotation({});
    if (resetScale)
        view->SetScale({1, 1, 1});
    return view;
}

Node* UIUtility::FindObj(std::string_view path) {
    // Roots are searched in their order, so with the same name under two of them the earlier root
    // wins.
    for (Node* root : World::Current().Roots()) {
        if (Node* found = root->FindDeep(path))
            return found;
    }
    return nullptr;
}

Node* UIUtility::InstantiateUI(const std::string& assetPath) {
    return CreateObj(assetPath, nullptr, true, true, true);
}

Node* UIUtility::InstantiateUI(Node* view, const std::string& assetPath) {
    // A view that is already there comes back as it is, with nothing reset and the path unused.
    return view ? view : InstantiateUI(assetPath);
}

Node* UIUtility::OpenUIOrCreatOPen(Node* view, const std::string& assetPath) {
    view = InstantiateUI(view, assetPath);
    if (view)
        view->SetActive(true);
    return view;
}

bool UIUtility::CanObjectBeClickedNow(const Node& view) {
    // Tests a single point, the view's own position: a view covered only elsewhere still counts as
    // clickable. If a label comes first in the hits and the view second, the answer is false.
    const std::vector<Node*> hits = HitTestAll(World::Current(), GetScreenPos(view));
    std::string names;
    for (const Node* hit : hits)
        names += " " + hit->Name();
    LogUtility::Log("ObjectsHit count: ", hits.size(), names);
    return !hits.empty() && hits.front() == &view;
}

void UIUtility::DestroyAllChildren(const Node& parent) {
    for (Node* child : parent.Children())
        child->Destroy();
}

// Leaves the rotation alone, unlike InstantiateUI, which resets that as well.
void UIUtility::ResetUIObject(Node* view) {
    if (!view)
        return;
    view->SetPosition({});
    view->SetScale({1, 1, 1});
}

const ClipEvent*
UIUtility::GetAnimationEvent(Animator* animator, const std::string& clip, const std::string& operation) {
    if (!animator)
        return nullptr;
    const std::vector<ClipEvent>& events = animator->EventsOf(clip);
    const auto found = std::ranges::find(events, operation, &ClipEvent::name);
    // Points into the animator's list, so it must not be kept longer than that list.
    return found == events.end() ? nullptr : &*found;
}
