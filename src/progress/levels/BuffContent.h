#pragma once
#include "engine/core/Component.h"
#include "progress/rules/BuffManager.h"

namespace engine {
class Text;
} // namespace engine

struct ClubStageChangeEvent;

// The badge that tells how long double experience that was won still lasts, or by how much the club multiplies
// it if that is more.
class BuffContent : public engine::Component {
    COMPONENT(BuffContent, engine::Component)
public:
    void OnStart() override;
    void OnFrame() override;

private:
    void OnBuffChanged(BuffId);
    void OnClubStageChange(const ClubStageChangeEvent&) { Refresh(); }
    void Refresh();

    engine::Ref<engine::Node> _badge, _factor; // the second one is that of the buff
    engine::Ref<engine::Text> timeText;
    std::optional<Buff> _expBuff; // while it runs
};
