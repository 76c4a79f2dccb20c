#include "ui/windows/ActivityPopWindow.h"

#include "engine/core/Node.h"

COMPONENT_TYPE(ActivityPopWindow)

void ActivityPopWindow::OpenAbout(std::any about, bool isWaiting) {
    _about = std::move(about);
    SetBackAction([this] { Close(); });
    if (isWaiting)
        Apply(/*overLap=*/false);
    else
        ApplyAbove();
}

// No other window follows it. Before it has had its turn it leaves the queue silently.
void ActivityPopWindow::CloseWithEvent() {
    if (GetNode().IsActive()) {
        PopUpControler::Close();
    } else if (!GetNode().lingers) { // else it is closing already
        WindowManager::Instance().Withdraw(_info);
        GetNode().Destroy();
    }
}
