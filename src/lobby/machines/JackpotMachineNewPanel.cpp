#include "lobby/machines/JackpotMachineNewPanel.h"

#include "core/features/JackpotManagerNew.h"
#include "engine/core/Node.h"
#include "engine/core/World.h"
#include "engine/view/Text.h"
#include "utility/MathUtility.h"
#include "utility/StringUtility.h"

using namespace engine;

COMPONENT_TYPE(JackpotMachineNewPanel, FIELD(BonusDigits))

void JackpotMachineNewPanel::Init(const std::string& machine) {
    _machineName = machine;
    UpdateJackpot();
}

void JackpotMachineNewPanel::OnFrame() {
    if (World::Current().clock.Time() >= _updateTime)
        UpdateJackpot();
}

void JackpotMachineNewPanel::UpdateJackpot() {
    _updateTime = World::Current().clock.Time() + 1;
    const std::uint64_t amount =
        JackpotManagerNew::Instance().GetShownReward(_machineName, JackpotPoolType::None);
    GetNode().Get<Text>()->text = StringUtility::ConvertDigitalULongToString(
        MathUtility::LimitDigits(static_cast<std::int64_t>(amount), BonusDigits));
}
