#pragma once
#include "engine/core/Component.h"

namespace engine {
class Text;
}

// A whole number that counts up to its target at a steady pace; a lower target is shown at once. A count that
// is hidden stands still.
class GrowingNumber : public engine::Component {
    COMPONENT(GrowingNumber, engine::Component)
public:
    float MaxTime = 1;             // seconds that a large step takes
    float NumberAddInSecond = 100; // the pace of a step that needs less time with it

    void Add(int n) { AddTo(_target + n); }
    void AddTo(int n); // up to this number
    void Set(int n);   // without counting

    int GetCurrent() const { return _current; }
    int GetLast() const { return _last; } // what it was before the last frame
    bool IsGrowing() const { return _target != _current; }

    void OnFrame() override;

private:
    void Show(int n);

    engine::Ref<engine::Text> NumberText;
    int _target = 0, _current = 0, _last = 0;
    float _currentSpeed = 0; // a second; 0 until it is known
    float _part = 0;         // of the next number, which a short frame leaves over
};
