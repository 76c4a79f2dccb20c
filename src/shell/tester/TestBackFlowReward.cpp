/*
 * Shows the dates of the last login and the last daily bonus, with the sum paid, and moves either
 * date back a day per tap. The texts are read from the user data in each frame, so the taps don't
 * have to refresh them.
 */
#include "shell/tester/TestBackFlowReward.h"

#include "engine/core/Node.h"
#include "engine/view/Text.h"
#include "userdata/UserBasicData.h"
#include "utility/NumberText.h"
#include "utility/TimeUtility.h"

using namespace engine;

COMPONENT_TYPE(
    TestBackFlowReward,
    FIELD(_buttons),
    FIELD(_loginText),
    FIELD(_bonusText),
    FIELD(_paidText),
    OPERATION(SubLoginDay),
    OPERATION(SubDayBonus),
    OPERATION(ToggleButtons))

void TestBackFlowReward::OnFrame() {
    const UserBasicData& user = UserBasicData::Instance();
    _loginText->text = TimeUtility::ConvertDateTime2String(user.LastLoginDateTime);
    _bonusText->text = TimeUtility::ConvertDateTime2String(user.LastDayBonusDateTime);
    _paidText->text = "PaidAmound:" + NumberText::Write(user.TotalPayAmount.Get());
}

void TestBackFlowReward::SubLoginDay() {
    // A reference, so that the assignment reaches the player's own data. The day is taken from the
    // stored date and not from now, so taps add up: three of them turn the 10th into the 7th.
    auto& date = UserBasicData::Instance().LastLoginDateTime;
    date = date.Get() - std::chrono::days(1);
}

void TestBackFlowReward::SubDayBonus() {
    // Moved apart from the login date, so that each can be tested alone.
    auto& date = UserBasicData::Instance().LastDayBonusDateTime;
    date = date.Get() - std::chrono::days(1);
}

void TestBackFlowReward::ToggleButtons() {
    _buttons->SetActive(!_buttons->IsActiveSelf());
}
