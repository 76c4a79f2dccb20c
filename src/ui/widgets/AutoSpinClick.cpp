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

} // namespace

void AutoSpinClick::OnEnable() {
    _left = kSeconds;
}

void AutoSpinClick::OnFrame() {
    Button& button = *GetNode().Parent()->Get<Button>();
    if (PlayedMachine::Instance().Mode != SpinMode::Auto || !button.interactable)
        _left = kSeconds;
    else if (_left > 0 && (_left -= World::Current().clock.Delta()) <= 0)
        button.Click();
    const bool isCounting = _left > 0 && _left < kSeconds;
    GetNode().Get<Text>()->text = isCounting ? std::to_string(static_cast<int>(std::ceil(_left))) : "";
}

void AutoSpinClick::Check(std::vector<std::string>& problems) {
    const Node* parent = GetNode().Parent(); // none in the template that buttons share
    if (!GetNode().Get<Text>() || (parent && !parent->Get<Button>()))
        problems.emplace_back("needs a text beside it and a button above it");
}
