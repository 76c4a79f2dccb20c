/*
 * Counts a shown number up to a target, frame by frame. AddTo only stores the target and clears
 * the speed; the next OnFrame picks a speed from the gap and then moves on.
 */
#include "ui/widgets/GrowingNumber.h"

#include "engine/core/World.h"
#include "engine/view/Text.h"

#include <cmath>

using namespace engine;

COMPONENT_TYPE(GrowingNumber, FIELD(MaxTime), FIELD(NumberAddInSecond), OPTIONAL(NumberText))

void GrowingNumber::AddTo(int n) {
    if (n == _target)
        return;
    _target = n;
    _currentSpeed = 0;
}

void GrowingNumber::Set(int n) {
    _target = _last = n;
    Show(n);
}

void GrowingNumber::OnFrame() {
    _last = _current;
    if (_target <= _current) {
        if (_target < _current)
            Show(_target);
        return;
    }
    const float gap = static_cast<float>(_target) - static_cast<float>(_current);
    // With the defaults a gap of 50 runs at 100 a second for half a second, while 500 runs at 500
    // for one second.
    if (_currentSpeed == 0)
        _currentSpeed = MaxTime * NumberAddInSecond > gap ? NumberAddInSecond : gap / MaxTime;
    const float way = _part + _currentSpeed * static_cast<float>(World::Current().clock.Delta());
    // The negation also ends the count on NaN, which a MaxTime of 0 gives in a frame without
    // length.
    const bool isThere = !(way < gap);
    _part = isThere ? 0 : way - std::floor(way);
    Show(isThere ? _target : _current + static_cast<int>(way));
}

void GrowingNumber::Show(int n) {
    _current = n;
    if (NumberText)
        NumberText->text = std::to_string(n);
}
