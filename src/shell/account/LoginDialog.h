#pragma once
#include "ui/windows/PopUpControler.h"

namespace engine {
class Button;
class Text;
class TextInput;
class Toggle;
} // namespace engine

// The dialog of Facebook and Apple, above all else and in every scene: who the player is, and what the game
// may know of him.
class LoginDialog : public PopUpControler {
    COMPONENT(LoginDialog, PopUpControler)
public:
    static void Init(); // once; it outlives all scenes

    void LogIn();
    void Cancel();

private:
    void OnQuestion();
    void OnNameChange(const std::string& name);

    engine::Ref<engine::Text> _title;
    engine::Ref<engine::TextInput> _name;
    engine::Ref<engine::Button> _logIn;
    std::vector<engine::Ref<engine::Toggle>> _permissions; // as many as a service asks for at most
    std::vector<engine::Ref<engine::Text>> _permissionTexts;
};
