#pragma once
#include "engine/core/TypeInfo.h"
#include "engine/view/TouchTarget.h"

namespace engine {
class ScrollView;
}

// A view in a list that can be pressed, unless the list has moved under the finger.
class MyButton : public engine::TouchTarget {
    COMPONENT(MyButton, engine::TouchTarget)
public:
    void OnCreate() override;
    void OnPress(engine::Vec2 point) override;
    void OnRelease(engine::Vec2 point) override;
    void OnClick() override;

private:
    engine::Calls Click, Up, Down;
    engine::Ref<engine::ScrollView> sr;
    bool _isMoving = false; // since the press began
};
