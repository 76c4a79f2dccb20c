#pragma once
#include "engine/core/Component.h"
#include "engine/core/Event.h"
#include "utility/DateTime.h"

namespace engine {
class Text;
}

// Shows hours, minutes and seconds that are left, by the server's time: "49:05:00". Days are hours, too.
class CountDown : public engine::Component {
    COMPONENT(CountDown, engine::Component)
public:
    void Begin(TimeSpan countingTime);
    void OnFrame() override;

    engine::Event<> TimeEvent; // once, when 00:00:00 has been seen for a second

private:
    engine::Ref<engine::Text> TimeText;

    std::int64_t _end = 0; // seconds since 1970, UTC
    bool _isCounting = false;
};
