/*
 * Keeps a state that clicks and code change through SetOn, which shows it, switches off the rest
 * of the group and only then reports, so the others' handlers run first.
 */
#include "engine/widgets/Toggle.h"

#include "engine/core/Node.h"

namespace engine {

COMPONENT_TYPE(Toggle, FIELD(_isOn), OPTIONAL(_group), OPTIONAL(_on), OPTIONAL(_off), FIELD(onChange))

void Toggle::SetOn(bool value) {
    if (value == _isOn)
        return;
    _isOn = value;
    Show();
    if (_isOn && _group) {
        std::vector<Toggle*> toggles;
        _group->GetAllBelow(toggles);
        for (Toggle* other : toggles) {
            // Switching off never enters this branch, so the calls go no deeper.
            if (other != this && other->_group == _group)
                other->SetOn(false);
        }
    }
    Invoke(onChange, {.number = value ? 1.0 : 0.0, .text = {}});
    changed.Raise(value);
}

void Toggle::Click() {
    if (!interactable)
        return;
    // In a group this is always true.
    SetOn(_group || !_isOn);
    Base::Click();
}

void Toggle::Show() {
    if (_on)
        _on->SetActive(_isOn);
    if (_off)
        _off->SetActive(!_isOn);
}

} // namespace engine
