#pragma once
#include "engine/core/Component.h"

#include <string>

namespace engine {
class Text;
} // namespace engine

// The hourly bonus in the lobby: a button that collects it, or the time until then.
class HourBonus : public engine::Component {
    COMPONENT(HourBonus, engine::Component)
public:
    void OnStart() override;
    void OnFrame() override { UpdateView(); }
    void OnCollectClick();

private:
    void UpdateView();
    std::string Caption() const; // what the player gets

    engine::Ref<engine::Node> _collect, _countDown; // one of them shows
    engine::Ref<engine::Text> _creditsText, _countDownText;
    engine::Ref<engine::Node> _steps; // a lamp for each that pays credits, lit once it has; then the wheel
    engine::Ref<engine::Node> _wheel; // its light
    std::string _stepTemplate;
    engine::Ref<engine::Text> _multiplier; // while an event is on
};
