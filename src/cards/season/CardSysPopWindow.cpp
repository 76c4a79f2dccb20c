#include "cards/season/CardSysPopWindow.h"

#include "activities/rules/ActivityManager.h"
#include "cards/rules/CardSeasonActivity.h"
#include "cards/season/CardSysSeasonActivityController.h"
#include "engine/core/Node.h"

COMPONENT_TYPE(CardSysPopWindow)

void CardSysPopWindow::Open(CardSeasonActivity& context, CardSysWindowInfo windowInfo) {
    _context = &context;
    _windowInfo = std::move(windowInfo);
    OpenAbout(std::move(_windowInfo.about), /*isWaiting=*/!_windowInfo.force);
}

void CardSysPopWindow::Open() {
    if (auto* season = ActivityManager::Opened<CardSeasonActivity>())
        CardSysSeasonActivityController::Instance().OpenWindow(*this, *season, {});
    else
        Hide();
}

// The next one opens before this is told, so that nobody takes the moment between them for the end.
void CardSysPopWindow::Close() {
    Hide();
    CardSysSeasonActivityController::Instance().AfterCardSysWindowClosed(*this);
    TellClosed();
}
