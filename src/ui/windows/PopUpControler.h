#pragma once
#include "engine/core/Component.h"
#include "ui/windows/WindowManager.h"

class AnimatorBehaviour;

// Base of the game's windows. Open asks for a turn in the queue of windows; what the queue then calls is
// Show.
//
//   class DailyBonusWindow : public PopUpControler { ... };
//   UIManager::Instance().ShowPopup<DailyBonusWindow>("Map/DailyBonus");
//
// All windows come and go in the same way: what lies below the window's node grows and shrinks, the node's
// own picture is the dark behind it and only fades. Clips and tweens of the window are free to do what they
// like meanwhile. When a window closes it is over at once; no more than its picture takes its time to go.
class PopUpControler : public engine::Component {
    COMPONENT(PopUpControler, engine::Component)
public:
    virtual void Open() { Apply(/*overLap=*/false); }
    virtual void Close(); // also for close buttons
    virtual void Show();
    virtual void Hide() { Leave(/*isForGood=*/false); }

    void SetAsFirstWindow() { WindowManager::Instance().SetAsFirstWindow(_info); }
    void SetAsLastWindow() { WindowManager::Instance().SetAsLastWindow(_info); }

protected:
    // Has the back key do what a button of the window does that lets a clip take it away.
    void SetBackAction(Callback<> leave);
    void Apply(bool overLap);
    void ApplyAbove(); // opens at once, above the queue
    void TellClosed() { WindowManager::Instance().TellClosed(_info); }
    void Leave(bool isForGood); // then whoever opens the window again gets a new one
    void EndMotion() { _motion.Complete(); }
    void ComeAtOnce(); // for those that have a clip of their own

    WindowInfo _info;

private:
    struct Look {
        float size = 1, alpha = 1; // of the window
        float dark = 1;            // alpha
    };
    void FillInfo();
    void SetLook(const Look& look);
    engine::Step Come(float dark);
    engine::Step Go(bool isForGood);

    bool _comesByItself = false; // its template has a clip for that
    Look _look;
    engine::StepHost _motions; // which go on when the window is hidden
    engine::StepHandle _motion;
};

// A window that comes and goes with the triggers "In" and "Out" of its animator, whose clips tell their ends.
class PopUpWithAnimaController : public PopUpControler {
    COMPONENT(PopUpWithAnimaController, PopUpControler)
public:
    void OnStart() override;
    void Close() override;
    void Show() override;

protected:
    virtual void PopInEnd(int /*key*/) {}
    virtual void PopOutEnd(int key);

private:
    engine::Ref<AnimatorBehaviour> _popBehaviour; // optional
};

// A question that can't wait: it forces the open window shut. It exists only once.
class YesOrNoPopUpControler : public PopUpControler {
    COMPONENT(YesOrNoPopUpControler, PopUpControler)
public:
    void Open() override { Apply(/*overLap=*/true); }
    void Hide() override { Leave(/*isForGood=*/true); }
    void OnYesClick();
    void OnNoClick();

    Callback<> onYesClickCallback, onNoClickCallback;
};
