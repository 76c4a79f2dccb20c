/*
 * Shows a mission target and its reward in three forms: a bare picture, a list entry with score
 * and mark, and a VIP item that can be clicked. Each is filled from a NewMissionTargetData. The
 * first two keep nothing of it, while the VIP item remembers the target and whether it was
 * reached, and chooses from these what a click opens.
 */
#include "missions/window/MissionTargetItems.h"

#include "engine/animation/Animator.h"
#include "engine/core/Node.h"
#include "engine/view/Image.h"
#include "engine/view/Text.h"
#include "missions/MissionController.h"
#include "missions/rules/MissionManager.h"
#include "missions/window/MissionView.h"
#include "progress/rules/RewardsManager.h"
#include "progress/rules/VIPSystem.h"
#include "progress/vip/VIPUIController.h"
#include "ui/pictures/SpriteStoreManager.h"
#include "ui/windows/UIManager.h"

COMPONENT_TYPE(WeeklyMissionTargetItem, FIELD(rewardImage))
COMPONENT_TYPE(
    MissionTargetItem,
    FIELD(TargetIcon),
    FIELD(ScoreIconImage),
    FIELD(RewardText),
    FIELD(ScoreText),
    FIELD(CollectObject))
COMPONENT_TYPE(
    VipMissionTargetItem,
    FIELD(rewardNumText),
    FIELD(rewardIconImage),
    FIELD(bgImage),
    FIELD(bgSpriteArray),
    FIELD(collectedObj),
    FIELD(collectButton),
    FIELD(lockAnimator),
    OPERATION(ItemOnClick))

namespace {

std::string FindPicture(const std::string& sheet, const std::string& name) {
    return SpriteStoreManager::Instance().GetMultiSpriteInResources("Images/" + sheet, name);
}

} // namespace

void WeeklyMissionTargetItem::Reset(const NewMissionTargetData& target) {
    rewardImage->sprite = FindPicture(target.ImageName, target.TextureName);
}

void MissionTargetItem::UpdateMissionTarget(
    const NewMissionTargetData& target, const std::string& scoreIconSprite, bool hasCollected) {
    TargetIcon->sprite = FindPicture(target.ImageName, target.TextureName);
    const std::vector<RewardNode> rewards = RewardsManager::Instance().GetRewardsById(target.Reward);
    // Only the first reward is described; a target without rewards leaves the text blank.
    RewardText->text = rewards.empty() ? "" : rewards.front().RewardDesc;
    ScoreText->text = std::to_string(target.Score);
    ScoreIconImage->sprite = scoreIconSprite;
    CollectObject->SetActive(hasCollected);
}

void VipMissionTargetItem::ResetData(const NewMissionTargetData& target, MissionFreshType type) {
    // Kept for ItemOnClick, so the target must live as long as the item may be clicked.
    _targetData = &target;
    const MissionManager& missions = MissionManager::Instance();
    _isReached = missions.GetScore(type) >= static_cast<std::uint64_t>(target.Score);
    const std::vector<RewardNode> rewards =
        missions.GetRewardByTarget(target, /*expansive=*/true, /*limited=*/false);
    // A card has no amount to show, so its number stays blank, as it does without rewards.
    rewardNumText->text = rewards.empty() || rewards.front().RewardType == RewardType::CollectCard
        ? ""
        : StringUtility::FormatNumberToKMB(
              static_cast<std::uint64_t>(StringUtility::MakeZeroDigit(rewards.front().RewardValue, 2)));
    rewardIconImage->sprite = FindPicture(target.ExpansiveImageImageName, target.ExpansiveTextureName);
    const bool isCollected = missions.HasMissionTargetFinish(target.ID, /*expansive=*/true);
    collectedObj->SetActive(isCollected);
    // Doesn't ask for the VIP level: a reached reward may show both the button and the lock, and a
    // click then leads to the VIP popup.
    collectButton->SetActive(!isCollected && _isReached);
    lockAnimator->GetNode().SetActive(VIPSystem::Instance().Level() < target.ExpansiveLevel);

    const std::size_t style = type == MissionFreshType::Pass ? 0 : type == MissionFreshType::Daily ? 1 : 2;
    // An array with fewer pictures than styles uses its last one: with two pictures, style 2 takes
    // index 1.
    bgImage->sprite = bgSpriteArray[std::min(style, bgSpriteArray.size() - 1)];
}

void VipMissionTargetItem::ItemOnClick() {
    if (!_targetData)
        return;
    MissionController& controller = MissionController::Instance();
    // The checks go from the score to the VIP level to the collection. For a target of level 3, an
    // unreached score shows the bubble, a reached one at level 2 opens the VIP popup, and at level
    // 3 the reward window comes unless it was collected. Reached is as of the last ResetData; the
    // other two are read now.
    if (!_isReached) {
        if (MissionView* window = controller.GetMissionView())
            window->ShowRewardBubble(
                *_targetData,
                /*expansive=*/true,
                /*isLimited=*/false,
                rewardIconImage->GetNode().WorldPosition());
    } else if (VIPSystem::Instance().Level() < _targetData->ExpansiveLevel) {
        UIManager::Instance().ShowPopup<VIPUIController>("Map/VIP/VIPUI");
    } else if (!MissionManager::Instance().HasMissionTargetFinish(_targetData->ID, /*expansive=*/true)) {
        controller.ShowGainRewardWindow({{_targetData, /*expansive=*/true}});
    }
}
