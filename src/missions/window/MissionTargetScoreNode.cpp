/*
 * Fills one step of the season's track, a score with a free and an expansive reward, and answers
 * touches on those rewards. The node places itself and hands its target and index to both items.
 * Each item works out from the managers what is claimable, collected, locked or limited, and only
 * then picks its idle animations, which depend on what was just shown. An item keeps the target's
 * ID rather than a pointer, so a touch looks the target up again and does nothing if the season no
 * longer has it.
 */
#include "missions/window/MissionTargetScoreNode.h"

#include "engine/animation/Animator.h"
#include "engine/core/Node.h"
#include "engine/view/Text.h"
#include "framework/SimpleCountDown.h"
#include "missions/MissionController.h"
#include "missions/pass/PassBuyWindow.h"
#include "missions/rules/MissionManager.h"
#include "missions/rules/PassManager.h"
#include "missions/window/MissionView.h"
#include "missions/window/PassAnim.h"
#include "missions/window/RewardsHelper.h"
#include "ui/audio/AudioManager.h"
#include "userdata/UserBasicData.h"

COMPONENT_TYPE(
    CommonMissionTargetItem,
    FIELD(expansive),
    FIELD(reward),
    FIELD(limitedReward),
    FIELD(leftTimeText),
    FIELD(collectButton),
    FIELD(collectedObj),
    FIELD(lockObj),
    FIELD(itemAnimator),
    FIELD(lockAnimator),
    OPERATION(CollectOnClick))
COMPONENT_TYPE(
    MissionTargetScoreNode,
    FIELD(scoreText),
    FIELD(finishedObj),
    FIELD(reachAnimator),
    FIELD(commonItem),
    FIELD(passItem))

using namespace engine;
using namespace SeasonTargets;

std::uint64_t SeasonTargets::Score() {
    return MissionManager::Instance().GetScore(MissionFreshType::Pass);
}

std::vector<const NewMissionTargetData*> SeasonTargets::GetAll() {
    const MissionGroup* group = MissionManager::Instance().GetGroupByType(MissionFreshType::Pass);
    return group ? group->MissionTargets() : std::vector<const NewMissionTargetData*>();
}

bool SeasonTargets::IsReached(const NewMissionTargetData& target) {
    return Score() >= static_cast<std::uint64_t>(target.Score);
}

bool SeasonTargets::CanCollect(const NewMissionTargetData& target, bool expansive) {
    return MissionManager::Instance().CanCollect({&target, expansive});
}

void CommonMissionTargetItem::ResetData(const NewMissionTargetData& target, int index) {
    const MissionManager& missions = MissionManager::Instance();
    _targetId = target.ID;
    _index = index;
    // An item without a reward on its side hides itself and leaves the rest as it was. Otherwise
    // the nodes must be set before MoveIdly at the end, which reads their active flags to choose
    // what moves.
    const std::vector<RewardNode> rewards = missions.GetRewardByTarget(target, expansive, /*limited=*/false);
    GetNode().SetActive(!rewards.empty());
    if (rewards.empty())
        return;
    reward->ResetData(rewards.front());
    collectButton->SetActive(CanCollect(target, expansive));
    collectedObj->SetActive(missions.HasMissionTargetFinish(target.ID, expansive));
    // Only an expansive reward can be locked. _waitForUnlock keeps the lock up after the purchase,
    // so that there is still one to open on screen.
    lockObj->SetActive(expansive && (_waitForUnlock || !PassManager::Instance().HasPass()));
    ShowLimitedReward(target);
    MoveIdly();
}

void CommonMissionTargetItem::MoveIdly() {
    // Runs on each enable and each reset, so steps still waiting are stopped first; otherwise the
    // same animation would be started twice. The reward moves only while it is neither claimable
    // nor collected.
    StopSteps();
    if (!collectButton->IsActiveSelf() && !collectedObj->IsActiveSelf())
        Start(MoveItem());
    if (lockObj->IsActiveSelf())
        Start(ShakeLock());
}

Step CommonMissionTargetItem::MoveItem() {
    co_await PassAnim::Instance().Delay(_index, expansive ? PassAnim::kPassItem : PassAnim::kCommonItem);
    itemAnimator->Play(expansive ? "PassMission2" : "MissionTargeTItem1");
}

Step CommonMissionTargetItem::ShakeLock() {
    co_await PassAnim::Instance().Delay(_index, PassAnim::kLock);
    lockAnimator->Play("Lock_Shake");
}

void CommonMissionTargetItem::WaitForUnlock(bool wait) {
    // Changes nothing on screen by itself; the lock follows at the next ResetData.
    _waitForUnlock = wait;
}

void CommonMissionTargetItem::PlayUnlockAnimation() {
    lockAnimator->Play("Lock_Unlock");
    if (GetNode().IsActive()) // and not far down the track
        AudioManager::PlayEffectSound(AudioType::M42_OpenGifts, 0.6f);
}

bool CommonMissionTargetItem::IsUnlocking() const {
    // A clip that has reached its end counts as over, even if the animator still names it.
    return lockAnimator->GetNode().IsActive() && lockAnimator->Playing() == "Lock_Unlock" &&
        lockAnimator->Progress() < 1;
}

// One target after the other has its time; those before it are done or have expired.
void CommonMissionTargetItem::ShowLimitedReward(const NewMissionTargetData& target) {
    const MissionManager& missions = MissionManager::Instance();
    const UserBasicData& records = UserBasicData::Instance();
    const std::vector<RewardNode> rewards = missions.GetRewardByTarget(target, expansive, /*limited=*/true);
    const bool isLimited = !rewards.empty();
    limitedReward->GetNode().SetActive(isLimited);
    // The usual reward shrinks and moves up to make room for the limited one. Both values are also
    // set back, because the same item may have shown a limited target before.
    reward->GetNode().SetScale(isLimited ? engine::Vec3{0.8f, 0.8f, 1} : engine::Vec3{1, 1, 1});
    reward->GetNode().SetPosition({0, isLimited ? 32.0f : 0.0f});
    if (!isLimited)
        return;
    limitedReward->ResetData(rewards.front());
    // Relies on IDs that rise along the track. With 5 on offer, target 7 reads LIMITED, target 5
    // gets the recorded end time, and target 3 gets 0 with EXPIRED, unless it was reached in time
    // and reads DONE.
    const int offered = records.lastLimitedTargetId;
    if (missions.HasLimitedMissionTargetReached(target.ID))
        leftTimeText->Init(0, "DONE");
    else if (target.ID > offered)
        leftTimeText->Init(0, "LIMITED");
    else
        leftTimeText->Init(
            target.ID == offered ? static_cast<std::uint64_t>(records.lastLimitedEndTime) : 0, "EXPIRED");
}

void CommonMissionTargetItem::CollectOnClick(bool isLimited) {
    const auto targets = GetAll();
    const auto target = std::ranges::find(targets, _targetId, &NewMissionTargetData::ID);
    if (target == targets.end())
        return;
    MissionView* window = MissionController::Instance().GetMissionView();
    // The order of the cases matters. An unreached reward is only described; a reached expansive
    // one without the pass leads to the purchase before claiming is considered. So the free reward
    // window comes up for players without the pass, and the plain one for those who have it.
    if (!IsReached(**target) && window)
        window->ShowRewardBubble(
            **target, expansive, isLimited, (isLimited ? limitedReward : reward)->GetNode().WorldPosition());
    else if (IsReached(**target) && expansive && !PassManager::Instance().HasPass())
        PassBuyWindow::ShowSingle();
    else if (CanCollect(**target, expansive) && !PassManager::Instance().HasPass())
        MissionController::Instance().ShowPassGainFreeRewardWindow(**target);
    else if (CanCollect(**target, expansive))
        MissionController::Instance().ShowGainRewardWindow({{*target, expansive}});
}

void MissionTargetScoreNode::ResetData(const NewMissionTargetData& target, int index) {
    distance = target.Distance;
    GetNode().SetPosition({static_cast<float>(distance), 0});
    // The index counts from 0 and the label from 1, so index 0 reads Lv.1.
    scoreText->text = "Lv." + std::to_string(index + 1);
    finishedObj->SetActive(IsReached(target));
    commonItem->ResetData(target, index);
    passItem->ResetData(target, index);
}

void MissionTargetScoreNode::PlayReachedAnimation() {
    // Sets the mark itself, without waiting for a ResetData. The two rewards keep their look until
    // they are reset.
    finishedObj->SetActive(true);
    reachAnimator->Play("FX_TargetScoreNode");
    AudioManager::PlaySound(AudioType::M68_BonusTip, /*loop=*/false, 0.2f);
}
