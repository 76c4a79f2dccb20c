#include "ui/widgets/AutoSpinClick.h"

#include "core/spin/PlayedMachine.h"
#include "engine/core/Node.h"
#include "engine/core/World.h"
#include "engine/view/Button.h"
#include "engine/view/Text.h"

#include <cmath>

using namespace engine;

COMPONENT_TYPE(AutoSpinClick)

namespace {

constexpr double kSeconds = 5; // to read what the window tells, or to stay with it

// Not while another window lies above it, or its own comes or goes.
bool CanBePressed(const Button& button) {
    const Node& node = button.GetNode();
    const Rect rect = node.LocalRect();
    return button.interactable &&
        World::Current().input.TargetAt(node.ToWorld().Apply((rect.min + rect.max) * 0.5f)) == &node;
}

} // namespace

void AutoSpinClick::OnEnable() {
    _left = kSeconds;
    Show();
}

void AutoSpinClick::OnFrame() {
    Button& button = *GetNode().Parent()->Get<Button>();
    if (PlayedMachine::Instance().Mode != SpinMode::Auto || !CanBePressed(button))
        _left = kSeconds;
    else if (_left > 0 && (_left -= World::Current().clock.Delta()) <= 0)
        button.Click();
    Show();
}

void AutoSpinClick::Show() {
    const bool isCounting = _left > 0 && _left < kSeconds;
    GetNode().alpha = isCounting ? 1 : 0;
    GetNode().GetBelow<Text>()->text = isCounting ? std::to_string(static_cast<int>(std::ceil(_left))) : "";
}

void AutoSpinClick::Check(std::vector<std::string>& problems) {
    const Node* parent = GetNode().Parent(); // none in the template that buttons share
    if (!GetNode().GetBelow<Text>() || (parent && !parent->Get<Button>()))
        problems.emplace_back("needs a text beside or below it and a button above it");
}
