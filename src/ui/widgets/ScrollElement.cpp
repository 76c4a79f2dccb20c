#include "ui/widgets/ScrollElement.h"

#include "engine/widgets/ScrollView.h"

using namespace engine;

COMPONENT_TYPE(ScrollElement, OPTIONAL(scrollRect))

void ScrollElement::OnCreate() {
    for (const Node* node = GetNode().Parent(); node && !scrollRect; node = node->Parent())
        scrollRect = node->Get<ScrollView>();
}

bool ScrollElement::TakesDrag(Vec2 movement) const {
    return scrollRect && scrollRect->TakesDrag(movement);
}

void ScrollElement::OnBeginDrag(Vec2 point) {
    scrollRect->OnBeginDrag(point);
}

void ScrollElement::OnDrag(Vec2 point) {
    if (scrollRect)
        scrollRect->OnDrag(point);
}

void ScrollElement::OnEndDrag(Vec2 point) {
    if (scrollRect)
        scrollRect->OnEndDrag(point);
}
