#include "missions/window/MissionPassContent.h"

#include "engine/core/Node.h"
#include "engine/view/Image.h"
#include "engine/view/Text.h"
#include "engine/widgets/Layout.h"
#include "engine/widgets/ScrollView.h"
#include "framework/SimpleCountDown.h"
#include "framework/TemplateHelper.h"
#include "missions/MissionController.h"
#include "missions/pass/PassBuyWindow.h"
#include "missions/rules/MissionManager.h"
#include "missions/rules/PassManager.h"
#include "missions/window/MissionView.h"
#include "missions/window/RewardsHelper.h"
#include "store/rules/StoreManager.h"
#include "tables/IAPCatalogData.h"
#include "ui/windows/PopWindowManager.h"
#include "ui/windows/SimpleTipView.h"
#include "userdata/UserBasicData.h"
#include "utility/StringUtility.h"

COMPONENT_TYPE(
    CommonMissionTargetItem,
    FIELD(expansive),
    FIELD(reward),
    FIELD(limitedReward),
    FIELD(leftTimeText),
    FIELD(collectButton),
    FIELD(collectedObj),
    FIELD(lockObj),
    OPERATION(CollectOnClick))
COMPONENT_TYPE(
    MissionTargetScoreNode, FIELD(scoreText), FIELD(finishedObj), FIELD(commonItem), FIELD(passItem))
COMPONENT_TYPE(FinalRewardBubble, OPERATION(CloseOnClick))
COMPONENT_TYPE(
    MissionPassContent,
    FIELD(scoreText),
    FIELD(passLeftTimeText),
    FIELD(buyText),
    FIELD(passPriceText),
    FIELD(buyButton),
    FIELD(collectAllButton),
    FIELD(scoreNodeRoot),
    FIELD(recycle),
    FIELD(targetScrollRect),
    FIELD(extraRewardObj),
    FIELD(extraRewardLockObj),
    FIELD(extraRewardEffectObj),
    FIELD(extraLevelText),
    FIELD(extraRewardText),
    FIELD(extraLevelExpText),
    FIELD(extraLevelExpSlider),
    FIELD(finalRewardBubble),
    FIELD(scoreNodeTemplate),
    OPERATION(CollectAllOnClick),
    OPERATION(BuyOnClick),
    OPERATION(FinalRewardOnClick),
    OPERATION(FinalRewardInfoOnClick))

namespace {

using Targets = std::vector<const NewMissionTargetData*>;

Targets SeasonTargets() {
    const MissionGroup* group = MissionManager::Instance().GetGroupByType(MissionFreshType::Pass);
    return group ? group->MissionTargets() : Targets();
}

bool IsReached(const NewMissionTargetData& target) {
    return MissionManager::Instance().GetScore(MissionFreshType::Pass) >=
        static_cast<std::uint64_t>(target.Score);
}

bool CanCollect(const NewMissionTargetData& target, bool expansive) {
    return MissionManager::Instance().CanCollect({&target, expansive});
}

// The pass, and then levels until all are reached. Null if there is nothing for sale.
const IAPCatalogData* FindProduct() {
    const PassManager& pass = PassManager::Instance();
    if (!pass.HasPass())
        return pass.GetPassBuyIAPCateGoryData(pass.CurrentPassStage());
    const std::vector<const IAPCatalogData*> levels = pass.GetAllPassLevelIAPCateGoryDatas();
    return levels.empty() || pass.IsReachExtraReward() ? nullptr : levels.front();
}

} // namespace

void CommonMissionTargetItem::ResetData(const NewMissionTargetData& target) {
    const MissionManager& missions = MissionManager::Instance();
    _targetId = target.ID;
    const std::vector<RewardNode> rewards = missions.GetRewardByTarget(target, expansive, /*limited=*/false);
    GetNode().SetActive(!rewards.empty());
    if (rewards.empty())
        return;
    reward->ResetData(rewards.front());
    collectButton->SetActive(CanCollect(target, expansive));
    collectedObj->SetActive(missions.HasMissionTargetFinish(target.ID, expansive));
    lockObj->SetActive(expansive && !PassManager::Instance().HasPass());
    ShowLimitedReward(target);
}

// One target after the other has its time; those before it are done or have expired.
void CommonMissionTargetItem::ShowLimitedReward(const NewMissionTargetData& target) {
    const MissionManager& missions = MissionManager::Instance();
    const UserBasicData& records = UserBasicData::Instance();
    const std::vector<RewardNode> rewards = missions.GetRewardByTarget(target, expansive, /*limited=*/true);
    const bool isLimited = !rewards.empty();
    limitedReward->GetNode().SetActive(isLimited);
    reward->GetNode().SetScale(isLimited ? engine::Vec3{0.8f, 0.8f, 1} : engine::Vec3{1, 1, 1});
    reward->GetNode().SetPosition({0, isLimited ? 32.0f : 0.0f});
    if (!isLimited)
        return;
    limitedReward->ResetData(rewards.front());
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
    const Targets targets = SeasonTargets();
    const auto target = std::ranges::find(targets, _targetId, &NewMissionTargetData::ID);
    if (target == targets.end())
        return;
    MissionView* window = MissionController::Instance().GetMissionView();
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

void MissionTargetScoreNode::ResetData(const NewMissionTargetData& target, std::size_t index) {
    scoreText->text = "Lv." + std::to_string(index + 1);
    finishedObj->SetActive(IsReached(target));
    commonItem->ResetData(target);
    passItem->ResetData(target);
}

void FinalRewardBubble::Show() {
    GetNode().SetActive(true);
}

void FinalRewardBubble::CloseOnClick() {
    GetNode().SetActive(false);
}

void MissionPassContent::OnCreate() {
    targetScrollRect->scrolled.Add(this, [] {
        if (MissionView* window = MissionController::Instance().GetMissionView())
            window->HideRewardBubble();
    });
    MissionManager& missions = MissionManager::Instance();
    missions.Event_MissionsFresh.Add(this, &MissionPassContent::Refresh);
    missions.Event_PassScoreChanged.Add(this, &MissionPassContent::Refresh);
    missions.Event_AvailableRewardCountChanged.Add(this, [this](MissionFreshType) { Refresh(); });
    PassManager::Instance().Event_PassLevelChanged.Add(this, &MissionPassContent::Refresh);
}

// It begins at the first reward that waits, or else at the last one that the score has reached.
void MissionPassContent::OnEnable() {
    Refresh();
    const Targets targets = SeasonTargets();
    if (targets.empty())
        return;
    auto place = std::ranges::find_if(targets, [](const NewMissionTargetData* target) {
        return CanCollect(*target, /*expansive=*/false) || CanCollect(*target, /*expansive=*/true);
    });
    if (place == targets.end())
        place = std::ranges::find_if_not(
            targets, [](const NewMissionTargetData* target) { return IsReached(*target); });
    engine::LayOut(*scoreNodeRoot);
    targetScrollRect->SetNormalizedPosition(
        {static_cast<float>(place - targets.begin()) / static_cast<float>(targets.size()), 0});
}

void MissionPassContent::Refresh() {
    const Targets targets = SeasonTargets();
    TemplateHelper::AdjustTemplateItemCount(
        static_cast<int>(targets.size()),
        recycle,
        scoreNodeRoot,
        _usedScoreNodeList,
        _recycledScoreNodeList,
        scoreNodeTemplate);
    for (std::size_t i = 0; i < targets.size(); ++i)
        _usedScoreNodeList[i]->ResetData(*targets[i], i);
    collectAllButton->SetActive(PassManager::Instance().AvailableRewardCount() > 0);
    RefreshExtraReward();
    passLeftTimeText->Init(static_cast<std::uint64_t>(
        std::max<std::int64_t>(0, MissionManager::Instance().GetTargetStampByType(MissionFreshType::Pass))));
    if (!targets.empty())
        scoreText->text = StringUtility::FormatNumberStringWithComma(
                              MissionManager::Instance().GetScore(MissionFreshType::Pass)) +
            "/" +
            StringUtility::FormatNumberStringWithComma(static_cast<std::uint64_t>(targets.back()->Score));

    const IAPCatalogData* product = FindProduct();
    buyButton->SetActive(product);
    if (!product)
        return;
    passPriceText->text = StringUtility::GetPriceTextByProductIap(product);
    buyText->text = PassManager::Instance().HasPass() ? "LEVELS FROM" : "GET THE PASS";
}

void MissionPassContent::RefreshExtraReward() {
    const PassManager& pass = PassManager::Instance();
    const bool isFull = pass.GetNextExtraTargetLevel() < 0;
    const int level = pass.GetCurrentExtraTargetLevel();
    const PassExtraTargetData* from = pass.GetExtraTargetDataByLevel(isFull ? level - 1 : level);
    const PassExtraTargetData* to = pass.GetExtraTargetDataByLevel(isFull ? level : level + 1);
    extraRewardObj->SetActive(from && to);
    if (!from || !to)
        return;
    extraRewardObj->SetSiblingIndex(static_cast<int>(scoreNodeRoot->Children().size()) - 1);
    const bool isOpen = pass.IsReachExtraReward() && pass.HasPass();
    extraRewardLockObj->SetActive(!isOpen);
    extraRewardEffectObj->SetActive(isOpen);
    extraLevelText->text = "MISSION CHEST\nLEVEL " + std::to_string(level);
    const std::uint64_t credits = pass.GetChestCredits();
    extraRewardText->text = credits > 0 ? StringUtility::FormatNumberStringWithComma(credits) : "STILL EMPTY";
    const int extra = static_cast<int>(std::min<std::uint64_t>(pass.GetExtraScore(), to->Score));
    const int score = extra - from->Score, whole = to->Score - from->Score;
    extraLevelExpSlider->fill = static_cast<float>(score) / static_cast<float>(whole);
    extraLevelExpText->text = std::to_string(score) + "/" + std::to_string(whole);
}

void MissionPassContent::CollectAllOnClick() {
    std::vector<MissionTargetRewardData> waiting;
    for (const NewMissionTargetData* target : SeasonTargets()) {
        for (const bool expansive : {false, true}) {
            if (CanCollect(*target, expansive))
                waiting.push_back({target, expansive});
        }
    }
    if (!waiting.empty())
        MissionController::Instance().ShowGainRewardWindow(waiting);
}

void MissionPassContent::BuyOnClick() {
    if (PassManager::Instance().HasPass())
        PopWindowManager::Instance()->PopTip<SimpleTipView>("Map/Mission/PassBuyLevelWindow");
    else
        PassBuyWindow::ShowSingle();
}

void MissionPassContent::FinalRewardOnClick() {
    MissionController::Instance().ShowPassFinalRewardWindow();
}
