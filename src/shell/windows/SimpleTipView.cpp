/*
 * Base for simple tips: it shows, hides and closes them through hooks, and brings a shown tip in
 * front of its siblings.
 */
#include "shell/windows/SimpleTipView.h"

#include "engine/core/Node.h"

COMPONENT_TYPE(SimpleTipView, OPERATION(Close))

void SimpleTipView::Init() {
    // A tip with a parent shares that parent's life instead.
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
    if (const engine::Node* parent = GetNode().Parent())
        GetNode().SetSiblingIndex(static_cast<int>(parent->Children().size()) - 1);
}

void SimpleTipView::Close() {
    // The hook runs while the node still exists.
    OnClose();
    GetNode().Destroy();
}
