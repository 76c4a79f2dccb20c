#include "ads/MachineRewardAdUiController.h"

#include "ads/MachineRewardAdManager.h"
#include "config/LocalizationConfig.h"
#include "engine/view/Button.h"
#include "engine/view/Text.h"
#include "machine/MachineController.h"
#include "userdata/UserDeviceLocalData.h"
#include "utility/StringUtility.h"
#include "utility/TimeUtility.h"

COMPONENT_TYPE(
    MachineRewardAdUiController,
    FIELD(_watchVideoButton),
    FIELD(_watchLabel),
    FIELD(_content),
    FIELD(_nextSpinText),
    FIELD(_worth),
    FIELD(_timer),
    FIELD(_contentKey),
    OPERATION(OnWatchVideo))

void MachineRewardAdUiController::Show() {
    PopUpWithExitButton::Show();
    const LocalizationConfig& texts = LocalizationConfig::Instance();
    _content->text = texts.GetValue(_contentKey);
    _nextSpinText->text = texts.GetValue("bonusAd_nextSpin");
    _worth->text = StringUtility::ConvertDigitalULongToString(MachineRewardAdManager::Instance().Worth());
    const DateTime end = UserDeviceLocalData::Instance().LastMachineAdEndTime;
    Start(TimeUtility::StartTimerMMSS(end, _timer, /*seconds=*/0, [this] { Close(); }));
}

// The ad brings the next spin, and so waits for the end of this one.
void MachineRewardAdUiController::OnFrame() {
    const MachineController& machine = MachineController::Instance();
    _watchVideoButton->interactable = machine.IsMachineStateIdle();
    _watchLabel->text = machine.Mode == SpinMode::Auto ? "AUTO SPIN IS ON" : "WATCH";
}

void MachineRewardAdUiController::OnWatchVideo() {
    MachineRewardAdManager::Instance().PlayAd();
}
