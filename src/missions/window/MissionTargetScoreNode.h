#pragma once
#include "engine/core/Component.h"

#include <cstdint>
#include <vector>

namespace engine {
class Animator;
class Text;
} // namespace engine

class RewardItem;
class SimpleCountDown;
struct NewMissionTargetData;

// Of the season that is open.
namespace SeasonTargets {

std::uint64_t Score();
std::vector<const NewMissionTargetData*> GetAll(); // none without a season
bool IsReached(const NewMissionTargetData& target);
bool CanCollect(const NewMissionTargetData& target, bool expansive);

} // namespace SeasonTargets

// A reward of the season: a free one, or one for those who have the pass.
class CommonMissionTargetItem : public engine::Component {
    COMPONENT(CommonMissionTargetItem, engine::Component)
public:
    void OnEnable() override { MoveIdly(); }
    void ResetData(const NewMissionTargetData& target, int index);
    void CollectOnClick(bool isLimited = false); // which of the two was touched

    void WaitForUnlock(bool wait); // keeps the lock, though the pass is bought
    void PlayUnlockAnimation();
    bool IsUnlocking() const; // before the player's eyes

private:
    void ShowLimitedReward(const NewMissionTargetData& target);
    void MoveIdly();
    engine::Step MoveItem();
    engine::Step ShakeLock();

    bool expansive = false;
    engine::Ref<RewardItem> reward, limitedReward; // the second is for those who reach it in time
    engine::Ref<SimpleCountDown> leftTimeText;
    engine::Ref<engine::Node> collectButton, collectedObj, lockObj;
    engine::Ref<engine::Animator> itemAnimator, lockAnimator;
    int _targetId = 0, _index = 0;
    bool _waitForUnlock = false;
};

// What the season's score reaches, with its two rewards.
class MissionTargetScoreNode : public engine::Component {
    COMPONENT(MissionTargetScoreNode, engine::Component)
public:
    void ResetData(const NewMissionTargetData& target, int index);
    void PlayReachedAnimation();
    void Clear() {}

    int distance = 0; // on the track
    engine::Ref<CommonMissionTargetItem> commonItem, passItem;

private:
    engine::Ref<engine::Text> scoreText;
    engine::Ref<engine::Node> finishedObj;
    engine::Ref<engine::Animator> reachAnimator;
};
