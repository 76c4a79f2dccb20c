#pragma once
#include "engine/core/Component.h"

#include <vector>

namespace engine {
class Button;
class Text;
} // namespace engine

// The hourly bonus in the lobby: a button that collects it, or the time until then.
class HourBonus : public engine::Component {
    COMPONENT(HourBonus, engine::Component)
public:
    void OnFrame() override { UpdateView(); }
    void OnCollectClick();

private:
    void UpdateView();

    engine::Ref<engine::Node> _collect, _countDown; // one of them shows
    engine::Ref<engine::Text> _creditsText, _countDownText;
    std::vector<engine::Ref<engine::Node>> _steps; // lights for those that have been collected
};
