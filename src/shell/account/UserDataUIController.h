#pragma once
#include "engine/core/Component.h"

#include <array>

struct LoginBonusEvent;
struct UserDataServerEvent;
struct UserLogoutEvent;

// How the player hears of a login and of different data on the server: one panel at a time, above everything
// else. While the game starts only questions and their answers are shown.
class UserDataUIController : public engine::Component {
    COMPONENT(UserDataUIController, engine::Component)
public:
    static void Init(); // once; it outlives all scenes
    void OnCreate() override;
    void HideAll() { UpdateUIState(nullptr); }

private:
    void UserDataServerMessageProcess(const UserDataServerEvent& event);
    void UserLogoutMessageProcess(const UserLogoutEvent& event);
    void OnLoginBonus(const LoginBonusEvent&);
    void UpdateUIState(engine::Node* panel); // null hides all
    std::array<engine::Node*, 4> Panels() const;

    engine::Ref<engine::Node> LoadingObject, ErrorObject, AskObject, NoticeObject;
};
