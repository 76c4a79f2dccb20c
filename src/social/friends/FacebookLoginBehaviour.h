#pragma once
#include "ui/windows/PopUpWithExitButton.h"

namespace engine {
class Text;
} // namespace engine

struct LikeUsInFacebookEvent;
struct UserLoginOrRegisterEvent;

// Invites the player to log in with Facebook, and tells what the first login pays.
class FacebookLoginBehaviour : public PopUpWithExitButton {
    COMPONENT(FacebookLoginBehaviour, PopUpWithExitButton)
public:
    void OnCreate() override;
    void TryEnterLobbyShow(); // once a day, to guests
    void Show() override;
    void Login();

private:
    void OnAccountLogin(const UserLoginOrRegisterEvent& event);
    void OnLikeUs(const LikeUsInFacebookEvent&) { CloseIfOpen(); }
    void CloseIfOpen();

    engine::Ref<engine::Node> RewardObject, ErrorObject;
    engine::Ref<engine::Text> RewardText;
    bool _isOfferOfDay = false; // what waits for its turn
};

// A button of its own, for guests only. It leads straight to the login.
class FaceBookButton : public engine::Component {
    COMPONENT(FaceBookButton, engine::Component)
public:
    void OnFrame() override;
    void OnClick();

private:
    engine::Ref<engine::Node> _button;
};
