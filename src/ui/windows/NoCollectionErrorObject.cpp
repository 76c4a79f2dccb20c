/*
 * Shows one panel with a text and a button, and hands the button's action to PanelCloser to go
 * with the closing. ShowContent resets text, action and buttons, so ChangeComfirmText and
 * SetComfirmBtn have to come after it.
 */
#include "ui/windows/NoCollectionErrorObject.h"

#include "engine/core/Node.h"
#include "engine/view/Text.h"
#include "ui/widgets/PanelCloser.h"

#include <utility>

COMPONENT_TYPE(
    NoCollectionErrorObject,
    FIELD(Content),
    FIELD(ComfirmBtnText),
    FIELD(ComfirmBtnImg),
    FIELD(ExitBtn),
    FIELD(PanelCloser),
    OPERATION(OnComfirm),
    OPERATION(OnExit))

void NoCollectionErrorObject::Show() {
    // The default callback is empty, so an action from an earlier showing is dropped.
    ShowContent(Content->text);
}

void NoCollectionErrorObject::ShowContent(const std::string& text, Callback<> callback) {
    Content->text = text;
    _callback = std::move(callback);
    ComfirmBtnText->GetNode().SetActive(false);
    ComfirmBtnImg->SetActive(true);
    ExitBtn->SetActive(false);
    GetNode().SetActive(false); // if it is on its way out, it comes back
    GetNode().SetActive(true);
    _isClosing = false;
}

void NoCollectionErrorObject::ChangeComfirmText(const std::string& text) {
    ComfirmBtnText->text = text;
    ComfirmBtnText->GetNode().SetActive(true);
    ComfirmBtnImg->SetActive(false);
    ExitBtn->SetActive(true);
}

void NoCollectionErrorObject::OnComfirm() {
    // The action is moved out first, so a new one set for the next showing isn't mixed up with it.
    Close(std::exchange(_callback, {}));
}

void NoCollectionErrorObject::OnExit() {
    Close({});
}

void NoCollectionErrorObject::Close(Callback<> action) {
    // While the panel is closing, a second tap does nothing and its action is dropped.
    if (!std::exchange(_isClosing, true))
        PanelCloser->Close(&GetNode(), std::move(action));
}
