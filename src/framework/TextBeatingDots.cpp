#include "framework/TextBeatingDots.h"

#include "engine/view/Text.h"

using namespace engine;

COMPONENT_TYPE(
    TextBeatingDots,
    FIELD(text),
    FIELD(textStr),
    FIELD(maxDotsCount),
    FIELD(beatInterval),
    FIELD(beatingSign))

void TextBeatingDots::OnCreate() {
    if (textStr.empty())
        textStr = text->text;
    _shown = textStr;
}

Step TextBeatingDots::Beat() {
    for (int counter = 1;; ++counter) {
        if (counter > maxDotsCount) {
            counter = 1;
            _shown = textStr;
        }
        _shown += beatingSign;
        text->text = _shown;
        co_await Seconds(beatInterval);
    }
}
