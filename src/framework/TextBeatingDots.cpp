/*
 * Adds a sign to a text at each beat and starts over at the maximum.
 */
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
    for (;;) {
        // With a maximum of 3, the fourth beat shows one dot again, never the bare text.
        if (_count >= maxDotsCount) {
            _count = 0;
            _shown = textStr;
        }
        ++_count;
        _shown += beatingSign;
        text->text = _shown;
        co_await Seconds(beatInterval);
    }
}
