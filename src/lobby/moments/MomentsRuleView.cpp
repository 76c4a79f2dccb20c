/*
 * Shows the rules with a check mark and runs a follow-up once the player confirms. The mark and
 * the confirm button both mirror one stored flag, which the toggle changes.
 */
#include "lobby/moments/MomentsRuleView.h"

#include "engine/core/Node.h"
#include "engine/view/Button.h"
#include "framework/CloseAndOpenUI.h"
#include "ui/windows/PopWindowManager.h"
#include "userdata/UserDeviceLocalData.h"

COMPONENT_TYPE(
    MomentsRuleView, FIELD(_check), FIELD(_confirm), OPERATION(OnToggleClick), OPERATION(OnConfirmClick))

void MomentsRuleView::Open(Callback<> followUp) {
    auto* view = PopWindowManager::Instance()->PopTip<MomentsRuleView>("Map/Moments/MomentsRuleView");
    view->_followUp = std::move(followUp);
}

void MomentsRuleView::Refresh() {
    const bool isAccepted = UserDeviceLocalData::Instance().ConfirmExchangeMomentsRule;
    _check->UpdateState(isAccepted);
    _confirm->interactable = isAccepted;
}

void MomentsRuleView::OnToggleClick() {
    // A reference, so that the toggle writes the stored setting at once and not a copy.
    auto& isAccepted = UserDeviceLocalData::Instance().ConfirmExchangeMomentsRule;
    isAccepted = !isAccepted;
    Refresh();
}

void MomentsRuleView::OnConfirmClick() {
    // The rules close first, so that the follow-up opens its window after them. It is empty when
    // they were opened just for reading.
    Close();
    if (_followUp)
        _followUp();
}
