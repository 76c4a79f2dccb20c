#include "activities/props/PropsSpinRulerPop.h"

#include "activities/props/PropsActivityController.h"
#include "engine/core/Node.h"
#include "engine/view/Image.h"
#include "engine/view/Text.h"

COMPONENT_TYPE(
    PropsSpinRulerPop,
    FIELD(confirmPanel),
    FIELD(autoPopSpinRulerIcon),
    FIELD(diceNumText),
    OPERATION(OnCloseButtonClick),
    OPERATION(OnAutoPopSpinRulerButtonClick))

void PropsSpinRulerPop::Show() {
    Base::Show();
    SetBackAction([this] { OnCloseButtonClick(); });
    diceNumText->text = std::to_string(_context->UserData().DiceNum);
    confirmPanel->SetActive(false);
    autoPopSpinRulerIcon->SetActive(_controller->AutoPopSpinRuler);
}

void PropsSpinRulerPop::OnCloseButtonClick() {
    if (About<bool>() && !confirmPanel->IsActive())
        confirmPanel->SetActive(true);
    else
        Close();
}

void PropsSpinRulerPop::OnAutoPopSpinRulerButtonClick() {
    _controller->AutoPopSpinRuler = !_controller->AutoPopSpinRuler;
    autoPopSpinRulerIcon->SetActive(_controller->AutoPopSpinRuler);
    if (!_controller->AutoPopSpinRuler)
        _controller->ReportCancelAutoPopSpinRuler();
}
