/*
 * Makes a message panel from its template, connects the OK button in OnStart and destroys the node
 * when the jump controller calls back.
 */
#include "ui/windows/WarningLayer.h"

#include "engine/core/Node.h"
#include "engine/view/Button.h"
#include "engine/view/Text.h"
#include "framework/UIUtility.h"
#include "ui/effects/WidgetJumpController.h"

COMPONENT_TYPE(WarningLayer, FIELD(_mainText), FIELD(_okButton), FIELD(_jumpController))

WarningLayer* WarningLayer::ShowWarningLayer(const std::string& text) {
    auto* warning = UIUtility::CreateObj("Common/WarningLayer")->Get<WarningLayer>();
    warning->ShowText(text);
    return warning;
}

void WarningLayer::OnStart() {
    _okButton->clicked.Add(this, &WarningLayer::OKButtonDown);
}

void WarningLayer::ShowText(const std::string& text) {
    _mainText->text = text;
}

void WarningLayer::OKButtonDown() {
    // A second press finds _isClosing already true and does nothing, so Destroy is requested once.
    if (!std::exchange(_isClosing, true))
        _jumpController->Open(false, [this] { GetNode().Destroy(); });
}
