/*
 * Runs counts in a text and tells listeners of their steps and ends. The start methods differ only
 * in the format they hand to Tick, which keeps the handle of the running count; the stop methods
 * meet in End, which completes that count and writes the final number. Handlers may start a new
 * count at any of these points, so the state is checked again after they have run.
 */
#include "ui/widgets/NumberTickHandler.h"

#include "engine/view/Text.h"
#include "framework/TextExtension.h"

#include <utility>

using namespace engine;

COMPONENT_TYPE(NumberTickHandler, FIELD(text), OPERATION(StopTick), OPERATION(StopTickHead))

void NumberTickHandler::StartTick(std::uint64_t fromNum, std::uint64_t toNum, float time, float delay) {
    Tick(fromNum, toNum, time, delay, StringUtility::FormatNumberStringWithComma);
}

void NumberTickHandler::StartTickWithKM(
    std::uint64_t fromNum,
    std::uint64_t toNum,
    float time,
    float delay,
    bool useComma,
    std::uint32_t startUseK,
    std::uint32_t startUseM) {
    Tick(fromNum, toNum, time, delay, [=](std::uint64_t value) {
        return StringUtility::FormatNumberWithKM(value, useComma, startUseK, startUseM);
    });
}

void NumberTickHandler::StartTickAddHead(
    const std::string& head, std::uint64_t fromNum, std::uint64_t toNum, float time, float delay) {
    // Kept for StopTickHead; the format has its own copy, so a later head does not change a count
    // that is under way.
    _head = head;
    Tick(fromNum, toNum, time, delay, [head](std::uint64_t value) {
        return head + StringUtility::FormatNumberStringWithComma(value);
    });
}

void NumberTickHandler::StopTick() {
    End("");
}

void NumberTickHandler::StopTickHead() {
    End(_head);
}

void NumberTickHandler::Tick(
    std::uint64_t from, std::uint64_t to, float time, float delay, CreditsFormateHandler format) {
    // Set before the count starts, because one that takes no time can run its handlers within the
    // call, and these may set a newer target.
    _toNum = to;
    // The callbacks hold this reference and test it, since the count can outlive the component.
    const Ref<NumberTickHandler> self = this;
    const auto tell = [self](const Event<NumberTickHandler&> NumberTickHandler::*handlers) {
        return [self, handlers] {
            if (self)
                (self->*handlers).Raise(*self);
        };
    };
    const StepHandle tick = TextExtension::TickNumber(
        *text,
        from,
        to,
        time,
        delay,
        std::move(format),
        tell(&NumberTickHandler::updateHandler),
        tell(&NumberTickHandler::completeHandler));
    if (tick.IsRunning()) // else it took no time, and its handlers may have started the next one
        _tweener = tick;
}

void NumberTickHandler::End(const std::string& head) {
    // Without a running count the text stays as it is.
    if (!_tweener.IsRunning())
        return;
    _tweener.Complete();
    if (!_tweener.IsRunning()) // else a handler has started the next one
        text->text = head + StringUtility::FormatNumberStringWithComma(_toNum);
}
