/*
 * Runs counts from one number to another, written into a text or handed to a callback. For a text,
 * the short TickNumber builds a format and passes it to the long one, which finds or adds a helper
 * component on the text's node and starts Tick among that component's own steps. IETickNumber
 * stands apart: it touches no text and gives each value to its caller.
 */
#include "framework/TextExtension.h"

#include "engine/animation/Tween.h"
#include "engine/core/World.h"
#include "engine/view/Text.h"

#include <utility>

using namespace engine;

namespace {

// The counts in the text of its node. Steps of its own, since those of a component end when it is hidden; the
// text would then show a number from the middle of the count.
class TickingNumbers : public Component {
    COMPONENT(TickingNumbers, Component)
public:
    Step Tick(
        std::uint64_t from,
        std::uint64_t to,
        float seconds,
        float delay,
        CreditsFormateHandler format,
        Callback<> onStep,
        Callback<> onEnd) {
        // A count writes only while its number is the newest. If a second one starts, it gets 2
        // and the first, with 1, writes no more, though its callbacks go on.
        const int own = ++_newest;
        const auto show = [&, own](std::uint64_t value) {
            Text* text = GetNode().Get<Text>();
            if (text && own == _newest)
                text->text = format(value);
        };
        show(from);
        if (delay > 0)
            co_await Seconds(delay);
        const auto step = [&](std::uint64_t value) {
            show(value);
            if (onStep)
                onStep();
        };
        co_await Count(from, to, seconds, step);
        if (onEnd)
            onEnd();
    }
    StepHost steps;

private:
    int _newest = 0;
};
COMPONENT_TYPE(TickingNumbers)

} // namespace

StepHandle TextExtension::TickNumber(
    Text& text,
    std::uint64_t fromNum,
    std::uint64_t toNum,
    float seconds,
    Callback<> onEnd,
    bool addCommas,
    bool withKM) {
    // Captured by value, since the count goes on calling this after TickNumber has returned.
    const auto format = [=](std::uint64_t value) {
        return StringUtility::FormatNumberStringWithProperty(value, addCommas, withKM);
    };
    return TickNumber(text, fromNum, toNum, seconds, 0, format, {}, std::move(onEnd));
}

StepHandle TextExtension::TickNumber(
    Text& text,
    std::uint64_t fromNum,
    std::uint64_t toNum,
    float seconds,
    float delay,
    CreditsFormateHandler format,
    Callback<> onStep,
    Callback<> onEnd) {
    Node& node = text.GetNode();
    // One helper for all counts of a node: _newest can only rank counts that share it.
    TickingNumbers* numbers = node.Get<TickingNumbers>();
    if (!numbers)
        numbers = node.Add<TickingNumbers>();
    return numbers->steps.Start(numbers->Tick(
        fromNum, toNum, seconds, delay, std::move(format), std::move(onStep), std::move(onEnd)));
}

Step TextExtension::IETickNumber(
    std::uint64_t fromNum,
    std::uint64_t toNum,
    float seconds,
    Callback<std::uint64_t> onValue,
    Callback<> onEnd) {
    const Clock& clock = World::Current().clock;
    const double start = clock.Time();
    // As floats the difference may be negative, so a count down works too; an unsigned difference
    // would wrap.
    const float from = static_cast<float>(fromNum), to = static_cast<float>(toNum);
    for (double elapsed = 0; elapsed <= seconds; elapsed = clock.Time() - start) {
        // From 100 to 200 in 2 seconds, an elapsed 0.5 gives a share of 0.25 and the value 125.
        // With 0 seconds the share is 1, which avoids dividing by zero.
        const float share = seconds > 0 ? static_cast<float>(elapsed / seconds) : 1;
        const float value = from + (to - from) * share;
        // Rounded up, the largest amounts of all do not fit any more.
        onValue(value < 0x1p64f ? static_cast<std::uint64_t>(value) : toNum);
        co_await EndOfFrame();
    }
    // The loop can end without having reached a share of 1, so the end value is given here,
    // untouched by float rounding.
    onValue(toNum);
    if (onEnd)
        onEnd();
}
