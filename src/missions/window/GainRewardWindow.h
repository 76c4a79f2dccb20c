#pragma once
#include "tables/NewMissionTargetData.h"
#include "ui/windows/SimpleTipView.h"

#include <utility>
#include <vector>

struct MissionTargetRewardData;

// What a score has reached. It is paid when the player collects it.
class GainRewardWindow : public SimpleTipView {
    COMPONENT(GainRewardWindow, SimpleTipView)
public:
    void SetReward(const std::vector<MissionTargetRewardData>& targets);
    void CollectOnClick();

protected:
    void OnInit() override;

private:
    engine::Ref<engine::Node> layoutGroup;
    // Copies, since the tables may be loaded anew meanwhile. Expansive rewards are marked.
    std::vector<std::pair<NewMissionTargetData, bool>> _targetRewardDataList;
};
