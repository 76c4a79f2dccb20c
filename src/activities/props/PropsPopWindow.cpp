#include "activities/props/PropsPopWindow.h"

#include "activities/props/PropsActivityController.h"
#include "engine/core/Node.h"

COMPONENT_TYPE(PropsPopWindow, OPERATION(TurnBack), OPERATION(OnMainButtonClick))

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
    Open(*controller, *controller->Activity(), {});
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
void PropsPopWindow::LeaveFor(Callback<>& next) {
    const Callback<> follow = std::exchange(next, {});
    Hide();
    if (follow)
        follow();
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
