#include "shell/account/LoginDialog.h"

#include "engine/core/World.h"
#include "engine/view/Text.h"
#include "engine/widgets/TextInput.h"
#include "engine/widgets/Toggle.h"
#include "framework/UIUtility.h"
#include "sdk/IdentityProvider.h"
#include "userdata/UserSocial.h"

using namespace engine;

COMPONENT_TYPE(
    LoginDialog,
    FIELD(_title),
    FIELD(_name),
    FIELD(_logIn),
    FIELD(_permissions),
    FIELD(_permissionTexts),
    OPERATION(LogIn),
    OPERATION(Cancel))

namespace {

// What players read for the permissions of Facebook and of Apple.
constexpr std::pair<const char*, const char*> kTexts[] = {
    {"public_profile", "Your name and picture"},
    {"email", "Your e-mail address"},
    {"user_friends", "Your friends who play too"},
    {"manage_pages", "Which pages are yours"},
    {"publish_pages", "Posting what you share"},
    {"name", "Your name"},
};

std::string TextOf(const std::string& permission) {
    const auto* text = std::ranges::find(kTexts, permission, [](const auto& each) { return each.first; });
    return text == std::end(kTexts) ? permission : text->second;
}

IdentityProvider& Provider() {
    return IdentityProvider::Instance();
}

} // namespace

void LoginDialog::Init() {
    Node* node = UIUtility::CreateObj("Common/LoginDialogUI");
    node->SetSurvivesSceneChange(true);
    auto* dialog = node->Get<LoginDialog>();
    Provider().onQuestion.Add(dialog, &LoginDialog::OnQuestion);
    dialog->_name->changed.Add(dialog, &LoginDialog::OnNameChange);
    World::Current().status.Add(dialog, "loginDialog", [] {
        const LoginQuestion* question = Provider().Question();
        return question ? std::string(NameOf(question->Service)) : "None";
    });
}

void LoginDialog::OnQuestion() {
    const LoginQuestion* question = Provider().Question();
    if (!question) {
        Hide();
        return;
    }
    _title->text =
        question->Service == UserSocialState::Apple ? "SIGN IN WITH APPLE" : "LOG IN WITH FACEBOOK";
    _name->SetValue(question->Name);
    _name->interactable = !question->IsNameFixed;
    OnNameChange(question->Name);
    for (std::size_t i = 0; i < _permissions.size(); ++i) {
        const bool isAsked = i < question->Permissions.size();
        _permissions[i]->GetNode().SetActive(isAsked);
        _permissions[i]->SetOn(true);
        if (isAsked)
            _permissionTexts[i]->text = TextOf(question->Permissions[i]);
    }
    Show();
}

void LoginDialog::OnNameChange(const std::string& name) {
    _logIn->interactable = !name.empty();
}

void LoginDialog::LogIn() {
    std::vector<std::string> granted;
    const std::vector<std::string>& asked = Provider().Question()->Permissions;
    for (std::size_t i = 0; i < asked.size(); ++i) {
        if (_permissions[i]->IsOn())
            granted.push_back(asked[i]);
    }
    Provider().Answer(_name->Value(), std::move(granted));
}

void LoginDialog::Cancel() {
    Provider().Cancel();
}
