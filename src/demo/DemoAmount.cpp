#include "demo/DemoAmount.h"

#include "engine/core/Node.h"
#include "engine/view/Text.h"
#include "framework/TextExtension.h"

#include <utility>

using namespace engine;

COMPONENT_TYPE(DemoAmount, FIELD(_value))

StepHandle DemoAmount::CountTo(std::int64_t value, float seconds) {
    const std::int64_t before = std::exchange(_value, value);
    Text* text = GetNode().Get<Text>(); // it comes with a template, which can be missing
    return text ? TextExtension::TickNumber(*text, before, value, seconds) : StepHandle();
}
