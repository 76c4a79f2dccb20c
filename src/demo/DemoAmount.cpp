#include "demo/DemoAmount.h"

#include "engine/animation/Tween.h"
#include "engine/core/Node.h"
#include "engine/view/Text.h"

using namespace engine;

COMPONENT_TYPE(DemoAmount, FIELD(_value))

StepHandle DemoAmount::CountTo(std::int64_t value, float seconds) {
    _value = value;
    StopSteps();
    return Start(Count(_shown, value, seconds, [this](std::uint64_t shown) { Show(shown); }));
}

void DemoAmount::Show(std::int64_t value) {
    _shown = value;
    std::string digits = std::to_string(value);
    for (int place = static_cast<int>(digits.size()) - 3; place > 0; place -= 3)
        digits.insert(place, 1, ',');
    if (Text* text = GetNode().Get<Text>()) // it comes with a template, which can be missing
        text->text = digits;
}
