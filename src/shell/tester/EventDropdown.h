#pragma once
#include "ui/windows/SimpleTipView.h"

namespace engine {
class Button;
class DropDown;
class Text;
class TextInput;
} // namespace engine

// The tester console: a command out of a list, a text that goes with it, and a button that runs it.
class EventDropdown : public SimpleTipView {
    COMPONENT(EventDropdown, SimpleTipView)
public:
    void OnStart() override;
    void ShowOrInhind(int index); // index 0 asks to choose a command
    void InvokeSelectEvent();

private:
    engine::Ref<engine::TextInput> TextValue;
    engine::Ref<engine::Button> button;
    engine::Ref<engine::Node> Return;
    engine::Ref<engine::Text> ReturnText;
    engine::Ref<engine::DropDown> dropdown;
    std::vector<std::string> _cachedMethods;
};
