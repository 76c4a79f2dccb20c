#pragma once
#include "engine/core/Component.h"
#include "ui/windows/WindowManager.h"

#include <array>

namespace engine {
class Text;
}

struct AccountChangeRefusedEvent;
struct LoginBonusEvent;
struct UserDataServerEvent;
struct UserLogoutEvent;

// How the player hears of a login and of different data on the server: one panel at a time, above everything
// else. While the game starts only questions and their answers are shown. As long as the player sees one, or
// the dialog of Facebook or Apple, a window counts as open, so that no round begins below it.
class UserDataUIController : public engine::Component {
    COMPONENT(UserDataUIController, engine::Component)
public:
    static void Init(); // once; it outlives all scenes
    void OnCreate() override;
    void HideAll() { UpdateUIState(nullptr); }

private:
    void UserDataServerMessageProcess(const UserDataServerEvent& event);
    void UserLogoutMessageProcess(const UserLogoutEvent& event);
    void OnChangeRefused(const AccountChangeRefusedEvent&);
    void OnLoginBonus(const LoginBonusEvent&);
    void UpdateWindow();
    void UpdateUIState(engine::Node* panel); // null hides all
    std::array<engine::Node*, 4> Panels() const;

    engine::Ref<engine::Node> LoadingObject, ErrorObject, AskObject, NoticeObject;
    engine::Ref<engine::Text> _loadingText;
    WindowInfo _window;
    bool _isWindowOpen = false;
};
