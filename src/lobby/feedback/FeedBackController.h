#pragma once
#include "ui/windows/PopUpWithExitButton.h"

#include <vector>

namespace engine {
class DropDown;
class TextInput;
} // namespace engine

class CloseAndOpenUI;

// A kind of issue that players can choose, and its sorts if there are any.
class FeedBackSelectItem : public engine::Component {
    COMPONENT(FeedBackSelectItem, engine::Component)
public:
    std::string ID;
    std::vector<std::string> Value;
};

// The form in which players write to us: what it is about, their address, and their own words. It closes as
// soon as it has sent them.
class FeedBackController : public PopUpWithExitButton {
    COMPONENT(FeedBackController, PopUpWithExitButton)
public:
    void SetSendSuccessCallback(Callback<> callback) { _sendSuccessCallback = std::move(callback); }

    void OnEnable() override;
    void SendMessage();

    // The address that the player has registered: letters go there until he changes it.
    void ModifyButtonCLick();
    void ClickButtonToModifyAddress(); // has changed it

private:
    void OnIssueChange(int index);
    void OnSortChange(int /*index*/) { ShowText(true); }
    void OnEmailChange(const std::string& address);
    void ShowText(bool isShown);
    void LockAddress(bool isLocked);
    engine::Step WarnOfEmail();

    std::vector<engine::Ref<FeedBackSelectItem>> _items;
    engine::Ref<engine::DropDown> DropDownFirst, DropDownChild; // kinds and sorts
    engine::Ref<engine::Node> _textArea, _hint;                 // one or the other
    engine::Ref<engine::TextInput> EmailInputF, InputF;

    engine::Ref<CloseAndOpenUI> Deartext; // open for players with a registered address
    engine::Ref<engine::TextInput> InputMailAddress;
    engine::Ref<engine::Node> ModifyAddressButton, _saveAddressButton;

    engine::Ref<engine::Node> ASKEmail; // that is none
    float ShowTime = 1, StayTime = 2;   // seconds: for coming and going, and in between
    engine::StepHandle _warning;

    Callback<> _sendSuccessCallback;
};
