#include "ads/MachineRewardAdButton.h"

#include "ads/MachineRewardAdManager.h"
#include "engine/core/Node.h"
#include "engine/view/Text.h"
#include "userdata/UserBasicData.h"
#include "userdata/UserDeviceLocalData.h"
#include "utility/TimeUtility.h"

COMPONENT_TYPE(MachineRewardAdButton, FIELD(_timer), OPERATION(OnButtonClick))

void MachineRewardAdButton::OnStart() {
    const DateTime end = UserDeviceLocalData::Instance().LastMachineAdEndTime;
    Start(TimeUtility::StartTimerMMSS(end, _timer, /*seconds=*/0, [this] { GetNode().Destroy(); }));
}

void MachineRewardAdButton::OnFrame() {
    if (UserBasicData::Instance().IsPayUser())
        GetNode().Destroy();
}

void MachineRewardAdButton::OnButtonClick() {
    MachineRewardAdManager::Instance().ShowPopUp();
}
