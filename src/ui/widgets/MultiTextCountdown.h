#pragma once
#include "engine/core/Component.h"

namespace engine {
class Text;
}

// Shows by the server's time how long an event still lasts, once that is less than
// ShowHoursBeforeActivityEnd, in texts of its own for each part. Hours go on counting beyond a day.
class MultiTextCountdown : public engine::Component {
    COMPONENT(MultiTextCountdown, engine::Component)
public:
    void StartTimer(std::int64_t seconds);
    void OnFrame() override;

protected:
    virtual void Show(int seconds);

    float ShowHoursBeforeActivityEnd = 48;

private:
    engine::Ref<engine::Text> Day, Hour, Minute, Second; // each optional
    engine::Ref<engine::Node> TimerUi;                   // seen while it counts; optional

    std::int64_t _end = 0; // seconds since 1970, UTC
};

// In a single text: "1d 02:03:04".
class MultiTextCountDownNew : public MultiTextCountdown {
    COMPONENT(MultiTextCountDownNew, MultiTextCountdown)
protected:
    void Show(int seconds) override;

private:
    engine::Ref<engine::Text> Word;
};
