#pragma once
#include "engine/core/Component.h"
#include "utility/DateTime.h"

#include <array>

namespace engine {
struct Color;
class Text;
} // namespace engine

// Minutes and seconds, each digit on a plate of its own.
class CountTimeUI : public engine::Component {
    COMPONENT(CountTimeUI, engine::Component)
public:
    void SerValue(int seconds);
    void SetValue(TimeSpan time);
    void SetTimerColor(const engine::Color& color);

    // So many times, a second apart, all digits begin to swell and shrink. Their host may outlive the view.
    engine::Step TimerFlickerEffect(
        engine::Ref<engine::Component> host,
        int times,
        float duration,
        float loopTime,
        float targetScale,
        float smallScale);
    engine::Step PingPongAnim(
        engine::Ref<engine::Text> text, float duration, float loopTime, float largeScale, float smallScale);

private:
    std::array<engine::Text*, 4> Digits() const;

    engine::Ref<engine::Text> M1, M2, S1, S2;
};
