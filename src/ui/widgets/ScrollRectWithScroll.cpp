#include "ui/widgets/ScrollRectWithScroll.h"

#include "engine/widgets/ScrollView.h"

using namespace engine;

COMPONENT_TYPE(ScrollRectWithScroll, FIELD(MoveScrollRect), FIELD(FollowScrollRect))

void ScrollRectWithScroll::OnCreate() {
    MoveScrollRect->scrolled.Add(this, &ScrollRectWithScroll::OnScrolled);
}

void ScrollRectWithScroll::OnScrolled() {
    const float share = std::clamp(MoveScrollRect->NormalizedPosition().x, 0.0f, 1.0f);
    for (const auto& view : FollowScrollRect)
        view->SetNormalizedPosition({share, view->NormalizedPosition().y});
}
