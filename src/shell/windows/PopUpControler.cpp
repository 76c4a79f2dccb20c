/*
 * Connects windows with the queue of the window manager. Apply hands over callbacks for showing
 * and for forced closing; a window that closes by itself reports it with TellClosed. The animated
 * kind puts a clip before that report, and the question destroys its node instead of hiding it.
 */
#include "shell/windows/PopUpControler.h"

#include "engine/core/Node.h"
#include "framework/AnimatorBehaviour.h"

using namespace engine;

COMPONENT_TYPE(PopUpControler, OPERATION(Open), OPERATION(Close))
COMPONENT_TYPE(PopUpWithAnimaController, OPTIONAL(_popBehaviour))
COMPONENT_TYPE(YesOrNoPopUpControler, OPERATION(OnYesClick), OPERATION(OnNoClick))

namespace {

constexpr int kPopInEndKey = 1, kPopOutEndKey = 2;

} // namespace

void PopUpControler::Apply(bool overLap) {
    // Both callbacks keep this and call virtual methods, so the Show and Hide of the derived class
    // run. The window therefore has to live as long as the queue may call them.
    _info.Open = [this] { Show(); };
    _info.ForceToCloseImmediately = [this] { Hide(); };
    WindowManager::Instance().ApplyToOpen(_info, overLap);
}

void PopUpControler::Close() {
    Hide();
    TellClosed();
}

void PopUpControler::Show() {
    GetNode().SetActive(true);
}

void PopUpControler::Hide() {
    GetNode().SetActive(false);
}

void PopUpWithAnimaController::OnStart() {
    if (!_popBehaviour)
        return;
    _popBehaviour->RegisteCallBack(kPopInEndKey, {this, &PopUpWithAnimaController::PopInEnd});
    _popBehaviour->RegisteCallBack(kPopOutEndKey, {this, &PopUpWithAnimaController::PopOutEnd});
}

void PopUpWithAnimaController::Show() {
    PopUpControler::Show();
    // Without an animator the end is called directly, so a derived PopInEnd runs either way.
    if (_popBehaviour)
        _popBehaviour->SetTrigger("In", kPopInEndKey);
    else
        PopInEnd(kPopInEndKey);
}

void PopUpWithAnimaController::Close() {
    if (_popBehaviour)
        _popBehaviour->SetTrigger("Out", kPopOutEndKey);
    else
        PopOutEnd(kPopOutEndKey);
}

// Hides the node only now, since an inactive node couldn't play the "Out" clip. A forced close
// calls Hide directly and skips the clip.
void PopUpWithAnimaController::PopOutEnd(int) {
    TellClosed();
    Hide();
}

void YesOrNoPopUpControler::Hide() {
    GetNode().Destroy();
}

void YesOrNoPopUpControler::OnYesClick() {
    // Runs before Close, which destroys the node that owns this callback.
    if (onYesClickCallback)
        onYesClickCallback();
    Close();
}

void YesOrNoPopUpControler::OnNoClick() {
    if (onNoClickCallback)
        onNoClickCallback();
    Close();
}
