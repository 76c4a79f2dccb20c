/*
 * Keeps texts in a queue and shows them one at a time in a bubble that is used again. ShowTips
 * appends and calls ShowNext, which returns while a tip is up. Confirming runs the bubble's
 * handler, which clears _showing and calls ShowNext for the next text.
 */
#include "ui/windows/CommonTipsController.h"

#include "engine/core/Node.h"
#include "engine/view/Text.h"
#include "ui/windows/PopWindowManager.h"

using namespace engine;

COMPONENT_TYPE(CommonTipsUI, FIELD(_mainText), OPERATION(OnConfirmClick))

void CommonTipsUI::ShowText(const std::string& text) {
    _mainText->text = text;
    Show();
}

void CommonTipsUI::OnConfirmClick() {
    // Hiding comes first: the handler may show the next tip in this same bubble, and a later Hide
    // would take that one away.
    Hide();
    if (OnCloseHandler)
        OnCloseHandler();
}

void CommonTipsController::ShowTips(const std::string& text) {
    if (!_tipsUI) { // it is gone, and what waited is of no interest any more
        _tips.clear();
        _showing = false;
        _tipsUI = PopWindowManager::Instance()->TryPopTipWindow("Common/CommonTipsUI")->Get<CommonTipsUI>();
        _tipsUI->OnCloseHandler = [this] {
            _showing = false;
            ShowNext();
        };
    }
    _tips.push_back(text);
    ShowNext();
}

bool CommonTipsController::TryConfirm() {
    if (!_tipsUI || !_showing)
        return false;
    _tipsUI->OnConfirmClick();
    return true;
}

void CommonTipsController::ShowNext() {
    if (_tips.empty() || _showing)
        return;
    _showing = true;
    const std::string text = _tips.front();
    _tips.pop_front();
    _tipsUI->ShowText(text);
}
