#pragma once
#include "engine/core/Step.h"
#include "framework/Callback.h"
#include "utility/StringUtility.h"

#include <cstdint>

namespace engine {
class Text;
}

// Numbers that count to their new value instead of jumping there.
namespace TextExtension {

// Counts in a text, quickly at first, and calls back when it shows the last number. It goes on while the text
// is hidden and ends with it. Of several counts in one text the newest is the one to be seen. The handle can
// stop it where it is, or complete it.
engine::StepHandle TickNumber(
    engine::Text& text,
    std::uint64_t fromNum,
    std::uint64_t toNum,
    float seconds,
    Callback<> onEnd = {},
    bool addCommas = true,
    bool withKM = false);

// The same in a form of the caller's choice, and after a delay in which the text shows the first number. It
// also calls back after each step; an older count does both to its end, though it is no longer to be seen.
engine::StepHandle TickNumber(
    engine::Text& text,
    std::uint64_t fromNum,
    std::uint64_t toNum,
    float seconds,
    float delay,
    CreditsFormateHandler format,
    Callback<> onStep,
    Callback<> onEnd);

// Calls back with a number in each frame, evenly and in single precision: large ones take coarse steps, but
// the last one is exact.
engine::Step IETickNumber(
    std::uint64_t fromNum,
    std::uint64_t toNum,
    float seconds,
    Callback<std::uint64_t> onValue,
    Callback<> onEnd = {});

} // namespace TextExtension
