#pragma once
#include "engine/core/Component.h"

#include <cstdint>

namespace engine {
class Animator;
class Text;
} // namespace engine

class DailyMissionWidget;
class WeeklyMissionWidget;
struct MissionCollectEvent;

// The missions in a machine. While a weekly one asks for spins in this very machine, its face takes turns
// with that of the day.
class MissionWidgetView : public engine::Component {
    COMPONENT(MissionWidgetView, engine::Component)
public:
    void OnStart() override;
    void OnFrame() override;

private:
    void OnCollect(const MissionCollectEvent&) { Refresh(); } // the next one is open
    void Refresh();
    void CheckBet(); // missions may want a higher one
    void ShowBubble(std::uint64_t credits);

    engine::Ref<engine::Node> widget;         // stands where the machine has room for it
    engine::Ref<engine::Node> root, fakeRoot; // the faces, and what stands there before missions are open
    engine::Ref<DailyMissionWidget> dailyMissionWidget;
    engine::Ref<WeeklyMissionWidget> weeklyMissionWidget;
    engine::Ref<engine::Animator> pageSwitchAnimator;
    engine::Ref<engine::Node> bubble;
    engine::Ref<engine::Text> bubbleTipText;
    bool _needSwitch = false, _showDaily = true;
    double _time = 0, _bubbleTime = 0; // seconds since the last turn; for which the bubble is still shown
};
