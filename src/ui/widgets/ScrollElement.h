#pragma once
#include "engine/view/TouchTarget.h"

namespace engine {
class ScrollView;
}

// Lets a view drag a scroll view that it does not lie on. Without one it is the nearest around it.
class ScrollElement : public engine::TouchTarget {
    COMPONENT(ScrollElement, engine::TouchTarget)
public:
    void OnCreate() override;
    bool TakesDrag(engine::Vec2 movement) const override;
    void OnBeginDrag(engine::Vec2 point) override;
    void OnDrag(engine::Vec2 point) override;
    void OnEndDrag(engine::Vec2 point) override;

private:
    engine::Ref<engine::ScrollView> scrollRect;
};
