#pragma once
#include "engine/core/Component.h"
#include "shell/windows/WindowManager.h"

class AnimatorBehaviour;

// Base of the game's windows. Open asks for a turn in the queue of windows; what the queue then calls is
// Show.
//
//   class DailyBonusWindow : public PopUpControler { ... };
//   UIManager::Instance().ShowPopup<DailyBonusWindow>("Map/DailyBonus");
class PopUpControler : public engine::Component {
    COMPONENT(PopUpControler, engine::Component)
public:
    virtual void Open() { Apply(/*overLap=*/false); }
    virtual void Close(); // also for close buttons
    virtual void Show();
    virtual void Hide();

    void SetAsFirstWindow() { WindowManager::Instance().SetAsFirstWindow(_info); }
    void SetAsLastWindow() { WindowManager::Instance().SetAsLastWindow(_info); }

protected:
    void Apply(bool overLap);
    void TellClosed() { WindowManager::Instance().TellClosed(_info); }

    WindowInfo _info;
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
    void Hide() override;
    void OnYesClick();
    void OnNoClick();

    Callback<> onYesClickCallback, onNoClickCallback;
};
