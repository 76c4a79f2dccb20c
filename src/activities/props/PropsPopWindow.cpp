#include "activities/props/PropsPopWindow.h"

#include "activities/props/PropsActivityController.h"
#include "engine/core/Node.h"

COMPONENT_TYPE(PropsPopWindow, OPERATION(Close), OPERATION(TurnBack), OPERATION(OnMainButtonClick))

void PropsPopWindow::Open(PropsActivityController& controller, PropsActivity& context, PropsWindowInfo info) {
    _controller = &controller;
    _context = &context;
    _windowInfo = std::move(info);
    SetBackAction([this] { Close(); });
    if (_windowInfo.wait)
        Apply(/*overLap=*/false);
    else
        ApplyAbove();
}

void PropsPopWindow::Open() {
    PropsActivityController* controller = PropsActivityController::Current();
    if (!controller) {
        GetNode().Destroy();
        return;
    }
    controller->AddWindow(*this);
    Open(*controller, *controller->Activity(), {.closeOnClickMain = true});
}

void PropsPopWindow::Show() {
    if (_windowInfo.hasMusic)
        _controller->PlayBGM(this);
    PopUpControler::Show();
}

void PropsPopWindow::Hide() {
    _controller->StopBGM(this);
    Leave(/*isForGood=*/true);
}

// What follows may open the next window, so that nobody takes the moment between them for the end.
void PropsPopWindow::Close() {
    Hide();
    if (const Callback<> onClose = std::exchange(_windowInfo.onClose, {}))
        onClose();
    TellClosed();
}

void PropsPopWindow::TurnBack() {
    Hide();
    if (const Callback<> onTurnBack = std::exchange(_windowInfo.onTurnBack, {}))
        onTurnBack();
    TellClosed();
}

void PropsPopWindow::OnMainButtonClick() {
    const Callback<> onMainClick = std::exchange(_windowInfo.onMainClick, {});
    if (_windowInfo.closeOnClickMain)
        Hide();
    if (onMainClick)
        onMainClick();
    if (_windowInfo.closeOnClickMain)
        TellClosed();
}

// Before it has had its turn it leaves the queue silently.
void PropsPopWindow::CloseWithEvent() {
    if (GetNode().IsActive()) {
        Hide();
        TellClosed();
    } else if (!GetNode().lingers) { // else it is closing already
        WindowManager::Instance().Withdraw(_info);
        GetNode().Destroy();
    }
}
