#pragma once
#include "ui/windows/PopUpWithExitButton.h"

namespace engine {
class Button;
class TextInput;
} // namespace engine

struct RegisterMailUIEvent;

// Asks for the player's e-mail address, and pays for it once.
class RegisterMail : public PopUpWithExitButton {
    COMPONENT(RegisterMail, PopUpWithExitButton)
public:
    void Show() override;
    void RegisterButtonClick();
    static bool IsCorrectMail(const std::string& address);

private:
    engine::Step ShowFailure();
    engine::Step ShowSuccess();

    engine::Ref<engine::TextInput> Email;
    engine::Ref<engine::Button> _register;
    engine::Ref<engine::Node> FailRegisterCanvas, SuccessCanvas;
    engine::StepHandle _notice;
};

// Leads there, or to the support once there is an address for its answers.
class RegisterMailUIState : public engine::Component {
    COMPONENT(RegisterMailUIState, engine::Component)
public:
    void OnStart() override;
    void OpenRegisterMailUI();
    void OpenFeedBackUI();

private:
    void UpdateState();
    void ShowIcon(const RegisterMailUIEvent&) { UpdateState(); }

    engine::Ref<engine::Node> Register, Support;
};
