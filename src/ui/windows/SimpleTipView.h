#pragma once
#include "engine/core/Component.h"

// Base of panels outside the queue of windows. Whoever makes one by himself calls Init and Show, as PopTip
// does:
//
//   PopWindowManager::Instance()->PopTip<SimpleTipView>("Map/Notification/Invitation");
//
// It stays open across changes of scene. Once it is closed it is gone; no more than its picture takes its
// time to fade.
class SimpleTipView : public engine::Component {
    COMPONENT(SimpleTipView, engine::Component)
public:
    void Init();
    void Show();
    void Hide();
    void SetPageFront(); // above those beside it
    void Close();        // also for close buttons

protected:
    virtual void OnInit() {}
    virtual void OnVisible(bool /*visible*/) {}
    virtual void OnClose() {}

private:
    engine::Step Go();

    engine::StepHost _motion; // which goes on when the tip is hidden
};
