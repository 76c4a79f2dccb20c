#pragma once
#include "ui/windows/PopUpControler.h"

namespace engine {
class Text;
} // namespace engine

struct UserDataLoadEvent;

// Where guests log in, and all others log out.
class SocialLoginUI : public PopUpControler {
    COMPONENT(SocialLoginUI, PopUpControler)
public:
    void OnCreate() override;
    void OnEnable() override { Refresh(); }

    void LoginWithFB();
    void SignInWithApple();
    void LogOut();

private:
    void OnUserDataLoad(const UserDataLoadEvent&) { Refresh(); }
    void Refresh();

    engine::Ref<engine::Node> LoginObject, LogoutObject;
    engine::Ref<engine::Text> StateText;
};
