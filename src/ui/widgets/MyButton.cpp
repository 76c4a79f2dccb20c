/*
 * Calls its lists for press, release and click, but drops the last two if the scroll view has
 * scrolled since the press.
 */
#include "ui/widgets/MyButton.h"

#include "engine/widgets/ScrollView.h"

using namespace engine;

COMPONENT_TYPE(MyButton, FIELD(Click), FIELD(Up), FIELD(Down), FIELD(sr))

void MyButton::OnCreate() {
    sr->scrolled.Add(this, [this] { _isMoving = true; });
}

void MyButton::OnPress(Vec2 /*point*/) {
    // Scrolling before this press must not count against it.
    _isMoving = false;
    Invoke(Down);
}

void MyButton::OnRelease(Vec2 /*point*/) {
    if (!_isMoving)
        Invoke(Up);
}

void MyButton::OnClick() {
    if (!_isMoving)
        Invoke(Click);
}
