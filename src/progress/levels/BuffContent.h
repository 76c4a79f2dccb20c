#pragma once
#include "engine/core/Component.h"
#include "progress/rules/BuffManager.h"

namespace engine {
class Text;
} // namespace engine

// The badge that tells how long double experience that was won still lasts.
class BuffContent : public engine::Component {
    COMPONENT(BuffContent, engine::Component)
public:
    void OnStart() override;
    void OnFrame() override;

private:
    void OnBuffChanged(BuffId);
    void Refresh();

    engine::Ref<engine::Node> _badge;
    engine::Ref<engine::Text> timeText;
    std::optional<Buff> _expBuff; // while it runs
};
