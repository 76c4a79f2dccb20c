#pragma once
#include "engine/core/Component.h"
#include "tables/MissionFreshType.h"

#include <string>
#include <vector>

namespace engine {
class Animator;
class Image;
class Text;
} // namespace engine

struct NewMissionTargetData;

// Further views of rewards on the way of a score, beside those of the season's track. The targets must
// outlive them.

// Just its picture.
class WeeklyMissionTargetItem : public engine::Component {
    COMPONENT(WeeklyMissionTargetItem, engine::Component)
public:
    void Reset(const NewMissionTargetData& target);

private:
    engine::Ref<engine::Image> rewardImage;
};

// A line of a list.
class MissionTargetItem : public engine::Component {
    COMPONENT(MissionTargetItem, engine::Component)
public:
    void UpdateMissionTarget(
        const NewMissionTargetData& target, const std::string& scoreIconSprite, bool hasCollected);

private:
    engine::Ref<engine::Image> TargetIcon, ScoreIconImage;
    engine::Ref<engine::Text> RewardText, ScoreText;
    engine::Ref<engine::Node> CollectObject;
};

// The expansive reward of a day, a week or an event, for players of a VIP level.
class VipMissionTargetItem : public engine::Component {
    COMPONENT(VipMissionTargetItem, engine::Component)
public:
    void ResetData(const NewMissionTargetData& target, MissionFreshType type);
    void ItemOnClick();

private:
    engine::Ref<engine::Text> rewardNumText;
    engine::Ref<engine::Image> rewardIconImage, bgImage;
    std::vector<std::string> bgSpriteArray; // by the kind of missions
    engine::Ref<engine::Node> collectedObj, collectButton;
    engine::Ref<engine::Animator> lockAnimator;
    const NewMissionTargetData* _targetData = nullptr;
    bool _isReached = false;
};
