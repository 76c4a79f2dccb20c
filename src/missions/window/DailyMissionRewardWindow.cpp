/*
 * Shows what one daily mission brings and passes the click on to MissionController, which collects
 * it. SetMission has to come before the click, since it stores both the mission and the place from
 * which the score flies. The flight starts only after the mission was really collected.
 */
#include "missions/window/DailyMissionRewardWindow.h"

#include "engine/core/Node.h"
#include "engine/view/Text.h"
#include "missions/MissionController.h"
#include "missions/rules/MissionManager.h"
#include "missions/window/MissionPassContent.h"
#include "missions/window/MissionView.h"
#include "utility/StringUtility.h"

COMPONENT_TYPE(
    DailyMissionRewardWindow,
    FIELD(rewardText),
    FIELD(dailyMissionScoreText),
    FIELD(creditText),
    FIELD(creditObj),
    OPERATION(CollectOnClick))

void DailyMissionRewardWindow::SetMission(Mission& mission, engine::Vec2 star) {
    _mission = &mission;
    _star = star;
    const MissionColumns& data = mission.GetMissionData();
    const std::uint64_t share = MissionManager::Instance().GetDailyMissionCostReturnReward();
    rewardText->text = StringUtility::FormatNumberStringWithComma(static_cast<std::uint64_t>(data.Credits));
    dailyMissionScoreText->text = "+" + std::to_string(data.MissionScore);
    creditText->text = StringUtility::FormatNumberStringWithComma(share) + " Coins";
    // With no share of the bets to return, its part of the window is hidden, so the text set above
    // for 0 isn't seen.
    creditObj->SetActive(share > 0);
}

void DailyMissionRewardWindow::CollectOnClick() {
    Close();
    MissionController& controller = MissionController::Instance();
    if (!_mission || !controller.CollectMission(*_mission))
        return; // another day may have begun, or another player
    // The mission window may be gone by now. The mission is collected all the same, only without
    // the flight.
    if (MissionView* window = controller.GetMissionView())
        window->PassContent().PlayScoreFly(_star);
}
