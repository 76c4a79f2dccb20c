/*
 * Carries a window from opening to leaving: Open stores the event and the callbacks before the
 * base takes over, Show and Hide bracket the music, and LeaveFor runs the follow-up between hiding
 * and telling that it has closed.
 */
#include "activities/props/PropsPopWindow.h"

#include "activities/props/PropsActivityController.h"
#include "engine/core/Log.h"
#include "engine/core/Node.h"

COMPONENT_TYPE(PropsPopWindow, OPERATION(TurnBack), OPERATION(OnMainButtonClick))

void PropsPopWindow::Open(PropsActivityController& controller, PropsActivity& context, PropsWindowInfo info) {
    _controller = &controller;
    _context = &context;
    _windowInfo = std::move(info);
    OpenAbout(std::move(_windowInfo.about), _windowInfo.wait);
}

void PropsPopWindow::Open() {
    engine::LogWarning(GetNode().Name(), " can't announce an event; it stays away");
    GetNode().Destroy();
}

void PropsPopWindow::Show() {
    if (_windowInfo.hasMusic)
        _controller->PlayBGM(this);
    ActivityPopWindow::Show();
}

void PropsPopWindow::Hide() {
    _controller->StopBGM(this);
    ActivityPopWindow::Hide();
}

// What follows may open the next window, so that nobody takes the moment between them for the end.
void PropsPopWindow::LeaveFor(Callback<>& next) {
    // The slot is emptied first, so a second click finds nothing to run.
    const Callback<> follow = std::exchange(next, {});
    Hide();
    if (follow)
        follow();
    TellClosed();
}
