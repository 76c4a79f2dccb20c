#pragma once
#include "ui/windows/SimpleTipView.h"

namespace engine {
class Text;
}

struct NewMissionTargetData;

// One of the week's rewards.
class WeeklyRewardNode : public engine::Component {
    COMPONENT(WeeklyRewardNode, engine::Component)
public:
    void ResetData(const NewMissionTargetData& target);

private:
    engine::Ref<engine::Text> scoreText;
    engine::Ref<engine::Node> rewardRoot, collectedContent;
};

// All rewards on the way of the week's score.
class WeeklyRewardDetailWindow : public SimpleTipView {
    COMPONENT(WeeklyRewardDetailWindow, SimpleTipView)
private:
    void OnInit() override;

    engine::Ref<engine::Node> nodeRoot;
};
