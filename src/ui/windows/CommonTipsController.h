#pragma once
#include "framework/SimpleSingleton.h"
#include "ui/windows/PopUpControler.h"

#include <deque>
#include <string>

namespace engine {
class Text;
} // namespace engine

// The bubble in which tips appear, over windows and without a turn among them. It stays for the next one.
class CommonTipsUI : public PopUpControler {
    COMPONENT(CommonTipsUI, PopUpControler)
public:
    void Open() override { Show(); }
    void Close() override { OnConfirmClick(); }

    void ShowText(const std::string& text);
    void OnConfirmClick();

    Callback<> OnCloseHandler;

private:
    engine::Ref<engine::Text> _mainText;
};

// Tells the player short things, one after the other; each waits until the player has confirmed it.
//
//   CommonTipsController::Instance().ShowTips("You need to reach level 20 to play this machine.");
class CommonTipsController : public SimpleSingleton<CommonTipsController> {
public:
    void ShowTips(const std::string& text);
    bool TryConfirm(); // as the player does; false if there is nothing to confirm

private:
    void ShowNext();

    std::deque<std::string> _tips;
    engine::Ref<CommonTipsUI> _tipsUI;
    bool _showing = false;
};
