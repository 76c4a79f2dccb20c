#pragma once
#include "engine/core/Geometry.h"
#include "ui/windows/SimpleTipView.h"

namespace engine {
class Text;
} // namespace engine

class Mission;

// What one of the day's missions brings. It is paid when the player collects it.
class DailyMissionRewardWindow : public SimpleTipView {
    COMPONENT(DailyMissionRewardWindow, SimpleTipView)
public:
    void SetMission(Mission& mission, engine::Vec2 star);
    void CollectOnClick();

private:
    engine::Ref<engine::Text> rewardText, dailyMissionScoreText;
    engine::Ref<engine::Text> creditText; // the share of the bets that comes back
    engine::Ref<engine::Node> creditObj;
    engine::Ref<Mission> _mission;
    engine::Vec2 _star; // of what it brings to the season, in the mission window
};
