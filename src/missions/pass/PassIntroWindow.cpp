/*
 * Opens the mission window at the season's page when the player asks for the prizes.
 */
#include "missions/pass/PassIntroWindow.h"

#include "missions/MissionController.h"

COMPONENT_TYPE(PassIntroWindow, OPERATION(CheckAllPrizeOnClick))

void PassIntroWindow::CheckAllPrizeOnClick() {
    MissionController::Instance().PopMissionWindow(MissionFreshType::Pass);
}
