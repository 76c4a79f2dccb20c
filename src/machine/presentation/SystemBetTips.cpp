#include "machine/presentation/SystemBetTips.h"

#include "config/BetUnlockSettingConfig.h"
#include "engine/animation/Tween.h"
#include "engine/core/Node.h"
#include "engine/view/Text.h"
#include "machine/GameData.h"
#include "machine/MachineController.h"
#include "userdata/UserBasicData.h"
#include "utility/StringUtility.h"

using namespace engine;

COMPONENT_TYPE(
    SystemBetTips, OPTIONAL(_lowestObj), OPTIONAL(_highestObj), OPTIONAL(_unlockObj), FIELD(_unlockBetText))

namespace {

constexpr float kGrow = 0.5f; // seconds

} // namespace

bool SystemBetTips::ShowBetTip(ShowTipsType occasion) {
    const MachineController& machine = MachineController::Instance();
    if (occasion == ShowTipsType::BetUnlock) {
        const auto level = static_cast<int>(UserBasicData::Instance().UserLevel().Level);
        const std::uint64_t bet = BetUnlockSettingConfig::Instance().GetMaxBet(machine.Name(), level);
        _unlockBetText->text = "MAX BET: " + StringUtility::ConvertDigitalULongToString(bet);
        return ShowFace(_unlockObj);
    }
    if (occasion != ShowTipsType::BetUnChange)
        return false;
    if (machine.GameData().IsBetLowest())
        return ShowFace(_lowestObj);
    return machine.GameData().IsBetHighest() && ShowFace(_highestObj);
}

bool SystemBetTips::ShowFace(Node* face) {
    CloseBetTip();
    if (!face)
        return false;
    face->SetActive(true);
    _isShowTip = true;
    _stay = Start(Stay());
    return true;
}

Step SystemBetTips::Stay() {
    GetNode().SetScale({0, 1, 1});
    co_await ScaleTo(&GetNode(), {1, 1, 1}, kGrow, Ease::OutBack);
    co_await Seconds(_stayTime - kGrow);
    CloseBetTip();
}

void SystemBetTips::CloseBetTip() {
    _isShowTip = false;
    _stay.Stop();
    for (Node* face : {_lowestObj.Get(), _highestObj.Get(), _unlockObj.Get()}) {
        if (face)
            face->SetActive(false);
    }
}
