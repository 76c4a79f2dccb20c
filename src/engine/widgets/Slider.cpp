/*
 * Turns a touch into a value between min and max, and shows it as the fill of an image and the
 * place of a handle. Touches and code both go through SetValue, which stores, shows and then
 * reports, so that a handler already finds the new state.
 */
#include "engine/widgets/Slider.h"

#include "engine/core/Node.h"
#include "engine/view/Image.h"

#include <cmath>

namespace engine {

COMPONENT_TYPE(
    Slider,
    FIELD(interactable),
    FIELD(min),
    FIELD(max),
    FIELD(wholeNumbers),
    FIELD(_value),
    OPTIONAL(_fill),
    OPTIONAL(_handle),
    FIELD(onChange))

void Slider::SetValue(float value) {
    // std::clamp needs its bounds in order, so a max below min counts as min.
    value = std::clamp(wholeNumbers ? std::round(value) : value, min, std::max(min, max));
    if (value == _value)
        return;
    _value = value;
    Show();
    Invoke(onChange, {.number = value, .text = {}});
    changed.Raise(value);
}

void Slider::Follow(Vec2 point) {
    if (!interactable)
        return;
    const Rect rect = GetNode().LocalRect();
    const float share = (GetNode().ToWorld().ApplyInverse(point).x - rect.min.x) / rect.Size().x;
    SetValue(min + (max - min) * std::clamp(share, 0.0f, 1.0f));
}

void Slider::Show() {
    const float share = max > min ? std::clamp((_value - min) / (max - min), 0.0f, 1.0f) : 0;
    if (_fill)
        _fill->fill = share;
    if (!_handle)
        return;
    Node::Place place = _handle->GetPlace();
    place.anchorMin.x = place.anchorMax.x = share;
    _handle->SetPlace(place);
}

} // namespace engine
