#pragma once
#include "tables/NewMissionTargetData.h"
#include "ui/windows/SimpleTipView.h"

#include <vector>

namespace engine {
class Text;
} // namespace engine

class MissionCollectAnimaView;
class MissionTargetItem;
class PassMissionItem;
class VipMissionTargetItem;
class WeeklyMissionTargetItem;

// Shows testers what no other view of the missions uses yet, with today's missions and a target of its own.
class MissionSample : public SimpleTipView {
    COMPONENT(MissionSample, SimpleTipView)
public:
    void CollectOnClick();

private:
    void OnInit() override;

    engine::Ref<MissionCollectAnimaView> burst;
    engine::Ref<engine::Node> gift, star, collectButton;
    engine::Ref<engine::Text> scoreText;
    std::vector<engine::Ref<PassMissionItem>> missionItems;
    engine::Ref<WeeklyMissionTargetItem> weeklyItem;
    engine::Ref<VipMissionTargetItem> vipItem;
    engine::Ref<MissionTargetItem> listItem;
    NewMissionTargetData _target;
    int _score = 0;
};
