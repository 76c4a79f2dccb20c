#pragma once
#include "ui/windows/PopUpWithExitButton.h"

namespace engine {
class Button;
class TextInput;
} // namespace engine

// Asks for the player's e-mail address, and pays for it once.
class RegisterMail : public PopUpWithExitButton {
    COMPONENT(RegisterMail, PopUpWithExitButton)
public:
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
