#pragma once
#include "engine/core/Component.h"

#include <string>
#include <vector>

namespace engine {
class Image;
class ScrollView;
class Text;
} // namespace engine

class RewardItem;
class SimpleCountDown;
struct NewMissionTargetData;

// A reward of the season: a free one, or one for those who have the pass.
class CommonMissionTargetItem : public engine::Component {
    COMPONENT(CommonMissionTargetItem, engine::Component)
public:
    void ResetData(const NewMissionTargetData& target);
    void CollectOnClick(bool isLimited = false); // which of the two was touched

private:
    void ShowLimitedReward(const NewMissionTargetData& target);

    bool expansive = false;
    engine::Ref<RewardItem> reward, limitedReward; // the second is for those who reach it in time
    engine::Ref<SimpleCountDown> leftTimeText;
    engine::Ref<engine::Node> collectButton, collectedObj, lockObj;
    int _targetId = 0;
};

// What the season's score reaches, with its two rewards.
class MissionTargetScoreNode : public engine::Component {
    COMPONENT(MissionTargetScoreNode, engine::Component)
public:
    void ResetData(const NewMissionTargetData& target, std::size_t index);
    void Clear() {}

private:
    engine::Ref<engine::Text> scoreText;
    engine::Ref<engine::Node> finishedObj;
    engine::Ref<CommonMissionTargetItem> commonItem, passItem;
};

// Tells how the chest behind the last target is filled, and when it opens.
class FinalRewardBubble : public engine::Component {
    COMPONENT(FinalRewardBubble, engine::Component)
public:
    void Show();
    void CloseOnClick();
};

// The page of the season: the track of its rewards, and the way to the pass.
class MissionPassContent : public engine::Component {
    COMPONENT(MissionPassContent, engine::Component)
public:
    void OnCreate() override;
    void OnEnable() override;

    void CollectAllOnClick();
    void BuyOnClick();
    void FinalRewardOnClick();
    void FinalRewardInfoOnClick() { finalRewardBubble->Show(); }

private:
    void Refresh();
    void RefreshExtraReward();

    engine::Ref<engine::Text> scoreText, buyText, passPriceText;
    engine::Ref<SimpleCountDown> passLeftTimeText;
    engine::Ref<engine::Node> buyButton, collectAllButton, scoreNodeRoot, recycle;
    engine::Ref<engine::ScrollView> targetScrollRect;
    // The chest behind the last target.
    engine::Ref<engine::Node> extraRewardObj, extraRewardLockObj, extraRewardEffectObj;
    engine::Ref<engine::Text> extraLevelText, extraRewardText, extraLevelExpText;
    engine::Ref<engine::Image> extraLevelExpSlider;
    engine::Ref<FinalRewardBubble> finalRewardBubble;
    std::string scoreNodeTemplate;
    std::vector<engine::Ref<MissionTargetScoreNode>> _usedScoreNodeList, _recycledScoreNodeList;
};
