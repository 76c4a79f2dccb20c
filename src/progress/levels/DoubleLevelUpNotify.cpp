/*
 * Announces hours of double experience in a popup, and notes the time when that popup is hidden
 * after it was really seen.
 */
#include "progress/levels/DoubleLevelUpNotify.h"

#include "engine/view/Text.h"
#include "framework/NetworkTimeHelper.h"
#include "progress/rules/DoubleLevelUpHelper.h"
#include "ui/windows/UIManager.h"
#include "userdata/UserDeviceLocalData.h"
#include "utility/StringUtility.h"

COMPONENT_TYPE(DoubleLevelUpNotify, FIELD(_dayText))

void DoubleLevelUpNotify::TryShow() {
    // The order matters: on a first visit the left side is false, so TryStartHours isn't even
    // called and no hours begin unannounced.
    if (!UserDeviceLocalData::Instance().IsFirstEnterGame && DoubleLevelUpHelper::Instance().TryStartHours())
        UIManager::Instance().ShowPopup<DoubleLevelUpNotify>("Map/DoubleLevelUp/DoubleLevelUpNotify");
}

void DoubleLevelUpNotify::Show() {
    _dayText->text = StringUtility::CountOf(DoubleLevelUpHelper::Instance().Hours(), "HOUR");
    PopUpWithExitButton::Show();
}

void DoubleLevelUpNotify::Hide() {
    if (GetNode().IsActive()) // else it had no turn, and comes again
        UserDeviceLocalData::Instance().DoubleLevelUpTime = NetworkTimeHelper::Instance().GetNowTime();
    PopUpWithExitButton::Hide();
}
