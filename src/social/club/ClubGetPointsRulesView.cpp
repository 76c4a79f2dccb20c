/*
 * Lists the ways to earn club points and lets the player go straight to the store or the missions.
 * Each time the view is enabled it matches its fixed cells to the configured rules by their way,
 * so texts and progress are read anew on every opening. Progress itself comes from the club
 * manager.
 */
#include "social/club/ClubGetPointsRulesView.h"

#include "config/LocalizationConfig.h"
#include "engine/core/Node.h"
#include "engine/view/Image.h"
#include "engine/view/Text.h"
#include "missions/MissionController.h"
#include "missions/rules/MissionManager.h"
#include "progress/rules/UnLockSystemConfig.h"
#include "progress/rules/UnLockSystemController.h"
#include "social/club/ClubViewController.h"
#include "social/rules/ClubManager.h"
#include "store/StoreController.h"
#include "ui/windows/CommonTipsController.h"

#include <algorithm>

COMPONENT_TYPE(
    RulesCell,
    FIELD(way),
    FIELD(_description),
    FIELD(_giftPoints),
    FIELD(_progress),
    FIELD(_progressBar),
    FIELD(_progressText),
    OPERATION(OnBuyClick),
    OPERATION(OnPassClick))
COMPONENT_TYPE(ClubGetPointsRulesView, FIELD(RulesCells), OPERATION(Close))

void RulesCell::Init(const RulesData& rule) {
    _description->text = rule.Description;
    _giftPoints->text = rule.GiftPoints;
    _progress->SetActive(rule.ShowProgress);
    // Without progress to show, the bar and its text keep their old values, hidden with their
    // parent.
    if (!rule.ShowProgress)
        return;
    int maximum = 0;
    const int current = ClubManager::Instance().GetProgressByWay(way, maximum);
    // With 50 of 200 the bar is at 0.25; beyond the maximum it stays full, while the text shows
    // the real count.
    _progressBar->fill = std::min(static_cast<float>(current) / static_cast<float>(maximum), 1.0f);
    _progressText->text = std::to_string(current) + "/" + std::to_string(maximum);
}

void RulesCell::OnBuyClick() {
    StoreController::Instance().TryShowBigStore(BigStorePanelType::Buy, /*discountId=*/0, OpenPos::Club);
}

void RulesCell::OnPassClick() {
    UnLockSystemController& systems = UnLockSystemController::Instance();
    systems.OnOpenGuideSystem(SystemType::UnlockQuest);
    // Asked after OnOpenGuideSystem, so that the answer includes what that call may have changed.
    const bool isOpen = systems.IsGuidedSystem(SystemType::UnlockQuest);
    if (isOpen && MissionManager::Instance().Inited()) {
        MissionController::Instance().PopMissionWindow(MissionFreshType::Daily);
        return;
    }
    // Reached when the quests are locked or the missions aren't ready; the club closes before the
    // tip appears.
    ClubViewController::Instance().CloseClubView();
    // Only a locked system has its own description. If it is open but the missions aren't ready,
    // or no lock data is found, the general "comingSoon_tip" is used.
    const auto* lock = isOpen ? nullptr : UnLockSystemConfig::Instance().GetData(SystemType::UnlockQuest);
    CommonTipsController::Instance().ShowTips(
        lock ? lock->UnLockDescription : LocalizationConfig::Instance().GetValue("comingSoon_tip"));
}

void ClubGetPointsRulesView::OnEnable() {
    const auto rules = ClubManager::Instance().Config().GetBaseRulesData();
    for (RulesCell* cell : RulesCells) {
        const auto rule = rules.find(cell->way);
        // A cell whose way has no rule is hidden, not removed, and comes back once a rule is
        // there.
        cell->GetNode().SetActive(rule != rules.end());
        if (rule != rules.end())
            cell->Init(rule->second);
    }
}

void ClubGetPointsRulesView::Close() {
    GetNode().SetActive(false);
}
