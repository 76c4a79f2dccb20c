#pragma once
#include "engine/view/Button.h"

namespace engine {

// A button that a click switches on or off. Among the toggles of a group, all below one node, a click only
// switches on, and the one that was on goes off.
class Toggle : public Button {
    COMPONENT(Toggle, Button)
public:
    bool IsOn() const { return _isOn; }
    void SetOn(bool value);

    Event<bool> changed;
    Calls onChange; // operations with the new state as their argument

    void Click() override;
    void OnEnable() override { Show(); }

private:
    void Show();

    bool _isOn = false;
    Ref<Node> _group;
    Ref<Node> _on, _off; // each shown in its state only
};

} // namespace engine
