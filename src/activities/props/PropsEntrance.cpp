/*
 * Both ways in from the lobby look their event up by type at each use instead of keeping its
 * controller, so without an open event a click does nothing and no countdown starts.
 */
#include "activities/props/PropsEntrance.h"

#include "activities/props/PropsActivityController.h"
#include "framework/SimpleCountDown.h"

COMPONENT_TYPE(PropsEntrance, FIELD(ActivityType), OPTIONAL(countDown), OPERATION(OpenPrimaryView))
COMPONENT_TYPE(PropsBillboard, OPERATION(OnClick))

void PropsEntrance::OnEnable() {
    const PropsActivityController* controller = PropsActivityController::FindOpen(ActivityType);
    // The controller is tested before Activity() is read through it, and a template may go without
    // a countdown.
    if (countDown && controller)
        countDown->Init(static_cast<std::uint64_t>(controller->Activity()->ActivityData.EndDate));
}

void PropsEntrance::OpenPrimaryView() {
    if (PropsActivityController* controller = PropsActivityController::FindOpen(ActivityType)) {
        controller->ReportOpenView("MainMap");
        controller->TryEnter(/*directlyToBoard=*/false);
    }
}

void PropsBillboard::OnBoardClick() {
    if (PropsActivityController* controller = PropsActivityController::FindOpen(ActivityType))
        controller->TryEnter(/*directlyToBoard=*/false);
}
