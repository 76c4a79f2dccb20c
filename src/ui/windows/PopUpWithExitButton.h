#pragma once
#include "ui/windows/PopUpControler.h"

// A window that the back key closes as its exit button does, if that is free to be touched. However often it
// is asked for, it waits and opens once.
class PopUpWithExitButton : public PopUpControler {
    COMPONENT(PopUpWithExitButton, PopUpControler)
public:
    void Open() override { AskToOpen(/*overLap=*/false); }
    void OpenNow() { AskToOpen(/*overLap=*/true); } // which forces the open window shut
    void Close() override;
    void Show() override;

protected:
    virtual void SelfClose(const Callback<>& closed);     // may take its time
    virtual void ManagerClose(const Callback<bool>& end); // by the back key

private:
    void AskToOpen(bool overLap);

    engine::Ref<engine::Node> _exitButton;
    bool _isClosing = false;
};
