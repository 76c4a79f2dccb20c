#pragma once
#include "engine/core/Event.h"
#include "engine/view/TouchTarget.h"

namespace engine {

class Image;

// A value that the player sets along a line; not interactable, a progress bar.
class Slider : public TouchTarget {
    COMPONENT(Slider, TouchTarget)
public:
    bool interactable = true;
    float min = 0, max = 1; // set them before the value
    bool wholeNumbers = false;

    float Value() const { return _value; }
    void SetValue(float value); // the nearest that is allowed

    Event<float> changed;
    Calls onChange; // operations with the new value as their argument

    void OnPress(Vec2 point) override { Follow(point); }
    bool TakesDrag(Vec2 movement) const override { return interactable && movement.x != 0; }
    void OnDrag(Vec2 point) override { Follow(point); }
    void OnEnable() override { Show(); }

private:
    void Follow(Vec2 point);
    void Show();

    float _value = 0;
    Ref<Image> _fill;
    Ref<Node> _handle; // a child; it is moved by its anchor
};

} // namespace engine
