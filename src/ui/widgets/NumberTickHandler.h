#pragma once
#include "engine/core/Component.h"
#include "engine/core/Event.h"
#include "utility/StringUtility.h"

namespace engine {
class Text;
}

// Lets an amount of credits count to its new value in a text, quickly at first. A count goes on while the
// text is hidden. A new one takes the text over; who waits for the end of the older one still hears of it.
class NumberTickHandler : public engine::Component {
    COMPONENT(NumberTickHandler, engine::Component)
public:
    engine::Ref<engine::Text> text;
    engine::Event<NumberTickHandler&> updateHandler;   // after each step
    engine::Event<NumberTickHandler&> completeHandler; // at the end of each count

    // The text shows the first number until the delay is over. Times are in seconds.
    void StartTick(std::uint64_t fromNum, std::uint64_t toNum, float time, float delay = 0);
    void StartTickWithKM( // see StringUtility::FormatNumberWithKM
        std::uint64_t fromNum,
        std::uint64_t toNum,
        float time,
        float delay = 0,
        bool useComma = false,
        std::uint32_t startUseK = 0,
        std::uint32_t startUseM = 0);
    void StartTickAddHead(
        const std::string& head, std::uint64_t fromNum, std::uint64_t toNum, float time, float delay = 0);

    // The player wants to go on: the newest count ends at once, with all that follows its end.
    void StopTick();     // and shows the last number alone
    void StopTickHead(); // with the head

private:
    void Tick(std::uint64_t from, std::uint64_t to, float time, float delay, CreditsFormateHandler format);
    void End(const std::string& head);

    engine::StepHandle _tweener; // of the newest count
    std::uint64_t _toNum = 0;    // where it leads
    std::string _head;
};
