#include "missions/window/DailyMissionRewardWindow.h"

#include "engine/core/Node.h"
#include "engine/view/Text.h"
#include "missions/MissionController.h"
#include "missions/rules/MissionManager.h"
#include "utility/StringUtility.h"

COMPONENT_TYPE(
    DailyMissionRewardWindow,
    FIELD(rewardText),
    FIELD(dailyMissionScoreText),
    FIELD(creditText),
    FIELD(creditObj),
    OPERATION(CollectOnClick))

void DailyMissionRewardWindow::SetMission(Mission& mission) {
    _mission = &mission;
    const MissionColumns& data = mission.GetMissionData();
    const std::uint64_t share = MissionManager::Instance().GetDailyMissionCostReturnReward();
    rewardText->text = StringUtility::FormatNumberStringWithComma(static_cast<std::uint64_t>(data.Credits));
    dailyMissionScoreText->text = "+" + std::to_string(data.MissionScore);
    creditText->text = StringUtility::FormatNumberStringWithComma(share) + " Coins";
    creditObj->SetActive(share > 0);
}

void DailyMissionRewardWindow::CollectOnClick() {
    if (_mission && // another day may have begun, or another player
        MissionManager::Instance().TryCollectMissionReward(_mission->GetId()))
        MissionController::Instance().TellCollected();
    Close();
}
