/*
 * Takes a tip from Init through Show or Hide to Close, calling the virtual hooks on the way. Close
 * hides the node at once, and the coroutine Go destroys it after the fade.
 */
#include "ui/windows/SimpleTipView.h"

#include "engine/animation/Tween.h"
#include "engine/core/Node.h"

using namespace engine;

COMPONENT_TYPE(SimpleTipView, OPERATION(Close))

namespace {

constexpr float kGo = 0.16f; // seconds

} // namespace

void SimpleTipView::Init() {
    if (!GetNode().Parent())
        GetNode().SetSurvivesSceneChange(true);
    OnInit();
}

void SimpleTipView::Show() {
    OnVisible(true);
    SetPageFront();
}

void SimpleTipView::Hide() {
    OnVisible(false);
}

void SimpleTipView::SetPageFront() {
    if (const Node* parent = GetNode().Parent())
        GetNode().SetSiblingIndex(static_cast<int>(parent->Children().size()) - 1);
}

void SimpleTipView::Close() {
    OnClose();
    // Must be read before SetActive(false), or it would be false even for a tip that was showing.
    GetNode().lingers = GetNode().IsActive();
    GetNode().SetActive(false);
    _motion.Start(Go());
}

Step SimpleTipView::Go() {
    co_await Tween(
        kGo, Ease::InQuad, [&node = GetNode()](float share) { node.SetNudge({.alpha = 1 - share}); });
    GetNode().Destroy();
}
