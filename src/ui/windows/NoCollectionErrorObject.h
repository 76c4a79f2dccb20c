#pragma once
#include "framework/Callback.h"
#include "framework/TemplateSingleton.h"

#include <string>

namespace engine {
class Text;
}

class PanelCloser;

// Tells that something needs the network, above all that is open and without a turn among windows:
//
//   NoCollectionErrorObject* panel = NoCollectionErrorObject::Instance();
//   panel->ShowContent("Failed to get product data.");
//   panel->ChangeComfirmText("Retry");
//   panel->SetComfirmBtn([this] { GetProducts(); });
//
// An action is called once, when the panel has closed: it may show the panel again.
class NoCollectionErrorObject : public TemplateSingleton<NoCollectionErrorObject> {
    COMPONENT(NoCollectionErrorObject, TemplateSingleton<NoCollectionErrorObject>)
public:
    void Show(); // with the text that it has
    void ShowContent(const std::string& text, Callback<> callback = {});
    // These count until the panel is shown the next time.
    void ChangeComfirmText(const std::string& text); // which then has a choice: there is an exit, too
    void SetComfirmBtn(Callback<> action) { _callback = std::move(action); }

    void OnComfirm();
    void OnExit();

private:
    void Close(Callback<> action);

    engine::Ref<engine::Text> Content, ComfirmBtnText;
    engine::Ref<engine::Node> ComfirmBtnImg, ExitBtn;
    engine::Ref<::PanelCloser> PanelCloser;
    Callback<> _callback;
    bool _isClosing = false;
};
