/*
 * Picks the picture for the eve or for the day and starts the countdown that goes with it. The
 * countdown's event runs the same choice again, which also removes the board once the helper no
 * longer wants it shown.
 */
#include "lobby/billboards/DoubleLevelUp.h"

#include "engine/core/Node.h"
#include "progress/rules/DoubleLevelUpHelper.h"
#include "ui/billboards/BillBoardManager.h"
#include "ui/widgets/CountDown.h"
#include "utility/TimeUtility.h"

COMPONENT_TYPE(DoubleLevelUp, FIELD(StartImage), FIELD(EndImage), FIELD(TimeText))

void DoubleLevelUp::OnStart() {
    TimeText->TimeEvent.Add(this, &DoubleLevelUp::SetState);
    SetState();
}

void DoubleLevelUp::SetState() {
    const DoubleLevelUpHelper& helper = DoubleLevelUpHelper::Instance();
    if (!helper.ShouldShowBill()) {
        BillBoardManager::Instance().Delete(*this);
        return;
    }
    const bool isOn = helper.DaysLeft() == 0;
    StartImage->SetActive(!isOn);
    EndImage->SetActive(isOn);
    // The eve counts down to DoubleDay itself, the day to 24 hours after it.
    TimeText->Begin(TimeUtility::TimeLeft(helper.DoubleDay() + std::chrono::days(isOn ? 1 : 0)));
}
