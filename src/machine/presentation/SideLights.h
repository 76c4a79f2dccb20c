#pragma once
#include "engine/core/Component.h"

#include <map>

namespace engine {
class Node;
} // namespace engine

struct HypeTriggerEvent;
struct NumberChangeEvent;

ENUM(SideLightType, None, Idle, HighBet, LowWin, HighWin, Hype)

// Lights beside the reels. A machine brings one for each situation that it wants to light up; one is shown.
class SideLights : public engine::Component {
    COMPONENT(SideLights, engine::Component)
public:
    void Init();
    void Refresh();

private:
    SideLightType GetType() const;
    void OnNumberChange(const NumberChangeEvent& event);
    void OnHype(const HypeTriggerEvent&) { Refresh(); }

    std::map<SideLightType, engine::Node*> _lights;
};
