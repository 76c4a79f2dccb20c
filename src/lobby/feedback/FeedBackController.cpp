/*
 * Collects a player's message and hands it to the network. OnEnable resets the form, OnIssueChange
 * and OnSortChange open up the text step by step, and SendMessage checks the address, fills in the
 * form, starts the sending and closes. Beside this runs the registered address, which LockAddress
 * switches between reading and editing and which also fills the form's own address field.
 */
#include "lobby/feedback/FeedBackController.h"

#include "engine/core/Node.h"
#include "engine/widgets/DropDown.h"
#include "engine/widgets/TextInput.h"
#include "framework/CloseAndOpenUI.h"
#include "framework/RoutineUtil.h"
#include "machine/MachineController.h"
#include "net/SendMessageNetWork.h"
#include "sdk/analytics/AnalysisManager.h"
#include "ui/effects/ScriptEffect.h"
#include "ui/scenes/ScenesController.h"
#include "userdata/UserBasicData.h"
#include "utility/RegexUtility.h"

using namespace engine;

COMPONENT_TYPE(FeedBackSelectItem, FIELD(ID), FIELD(Value))
COMPONENT_TYPE(
    FeedBackController,
    FIELD(_items),
    FIELD(DropDownFirst),
    FIELD(DropDownChild),
    FIELD(_textArea),
    FIELD(_hint),
    FIELD(EmailInputF),
    FIELD(InputF),
    FIELD(Deartext),
    FIELD(InputMailAddress),
    FIELD(ModifyAddressButton),
    FIELD(_saveAddressButton),
    FIELD(ASKEmail),
    FIELD(ShowTime),
    FIELD(StayTime),
    OPERATION(OnIssueChange),
    OPERATION(OnSortChange),
    OPERATION(OnEmailChange),
    OPERATION(SendMessage),
    OPERATION(ModifyButtonCLick),
    OPERATION(ClickButtonToModifyAddress))

namespace {

// Where there are no sorts to choose the text has their room.
struct Layout {
    Vec3 email, text;
    Vec2 textSize;
};
constexpr Layout kWithSorts{{559, 5, 0}, {559, -139, 0}, {1120, 157}};
// Compared with the layout above, the address moves from 5 to 110, the text from -139 to -86, and
// the text's height grows from 157 to 260.
constexpr Layout kWithoutSorts{{559, 110, 0}, {559, -86, 0}, {1120, 260}};

// The form is gone with its scene; the address that was typed last stays for this run.
struct TypedAddress : SimpleSingleton<TypedAddress> {
    // OnEmailChange writes it, and OnEnable reads it back for players without a registered
    // address.
    std::string currEmail;
};

} // namespace

void FeedBackController::OnEnable() {
    std::vector<std::string> issues;
    for (const auto& item : _items)
        issues.push_back(item->ID);
    DropDownFirst->SetOptions(std::move(issues));
    // -1 stands for no choice yet: no sorts, and the hint in place of the text.
    OnIssueChange(-1);
    InputF->SetValue("");
    ASKEmail->SetActive(false);

    const UserBasicData& player = UserBasicData::Instance();
    const bool isRegistered = player.HasRegisterMail;
    Deartext->UpdateState(isRegistered);
    InputMailAddress->SetValue(player.MailAddress);
    // Drops an edit that was left unsaved when the form was last open.
    LockAddress(true);
    EmailInputF->SetValue(isRegistered ? player.MailAddress : TypedAddress::Instance().currEmail);
    // A registered address can't be typed over here; it changes through
    // ClickButtonToModifyAddress.
    EmailInputF->interactable = !isRegistered;
}

// There are three cases. Without a choice the hint shows. A kind with sorts shows their list and
// keeps the hint until OnSortChange. A kind without sorts goes straight to the text.
void FeedBackController::OnIssueChange(int index) {
    const bool hasSorts = index >= 0 && !_items[index]->Value.empty();
    // The empty list clears the sorts of the kind chosen before.
    DropDownChild->SetOptions(hasSorts ? _items[index]->Value : std::vector<std::string>());
    DropDownChild->GetNode().SetActive(hasSorts);
    ShowText(index >= 0 && !hasSorts);
    const Layout& layout = hasSorts ? kWithSorts : kWithoutSorts;
    EmailInputF->GetNode().SetPosition(layout.email);
    InputF->GetNode().SetPosition(layout.text);
    InputF->GetNode().SetSize(layout.textSize);
}

void FeedBackController::ShowText(bool isShown) {
    _textArea->SetActive(isShown);
    _hint->SetActive(!isShown);
}

void FeedBackController::OnEmailChange(const std::string& address) {
    TypedAddress::Instance().currEmail = address;
}

void FeedBackController::SendMessage() {
    if (!RegexUtility::MatchEmail(EmailInputF->Value())) {
        // Two warnings at once would both drive the same alpha, and the older would hide the node
        // while the newer still needs it.
        _warning.Stop();
        _warning = Start(WarnOfEmail());
        return;
    }
    // OnEnable adds the options in the order of _items, so the chosen index fits both lists.
    const FeedBackSelectItem& issue = *_items[DropDownFirst->Chosen()];
    SendMessageNetWork::Form form;
    form.Title = "FeedBack";
    form.l1 = issue.ID;
    // A kind without sorts sends an empty l2; its drop-down is hidden and has no options to choose
    // from.
    form.l2 = issue.Value.empty() ? "" : issue.Value[DropDownChild->Chosen()];
    form.l3 = InputF->Value();
    form.Email = EmailInputF->Value();
    // Outside a game scene the form's machine name is left untouched.
    if (ScenesController::Instance().IsInGameScene())
        form.CurrentMachineName = MachineController::Instance().Name();
    RoutineUtil::StartRoutine(SendMessageNetWork::crFeedback(form, {})); // the form is gone by then
    // Told once the sending has been started; its outcome is not awaited here.
    if (_sendSuccessCallback)
        _sendSuccessCallback();
    Close();
}

Step FeedBackController::WarnOfEmail() {
    ASKEmail->SetActive(true);
    // Captures the reference to the node rather than this, as the fade needs nothing else of the
    // form.
    const Callback<float> fade = [warning = ASKEmail](float alpha) { warning->alpha = alpha; };
    co_await ScriptEffect::FadeInAndOut(fade, ShowTime, StayTime, 0, 1);
    ASKEmail->SetActive(false);
}

void FeedBackController::ModifyButtonCLick() {
    LockAddress(false);
    InputMailAddress->Focus();
}

void FeedBackController::ClickButtonToModifyAddress() {
    LockAddress(true);
    UserBasicData::Instance().MailAddress = InputMailAddress->Value();
    // The form's own field must follow, since SendMessage takes the address from there and not
    // from the player's data.
    EmailInputF->SetValue(InputMailAddress->Value());
    AnalysisManager::Instance().SendProfile();
}

// Keeps three things in step: the field can be edited exactly while the save button shows, and the
// modify button shows exactly while it can't.
void FeedBackController::LockAddress(bool isLocked) {
    InputMailAddress->interactable = !isLocked;
    ModifyAddressButton->SetActive(isLocked);
    _saveAddressButton->SetActive(!isLocked);
}
