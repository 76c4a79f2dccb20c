#pragma once
#include "tables/NewMissionTargetData.h"
#include "ui/windows/SimpleTipView.h"

#include <utility>
#include <vector>

namespace engine {
class ScrollView;
} // namespace engine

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
    void RefreshArrow();

    engine::Ref<engine::Node> layoutGroup;
    engine::Ref<engine::ScrollView> scrollRect; // null where there is room for all that can come
    engine::Ref<engine::Node> leftArrowImage, rightArrowImage;
    // Copies, since the tables may be loaded anew meanwhile. Expansive rewards are marked.
    std::vector<std::pair<NewMissionTargetData, bool>> _targetRewardDataList;
};
