/*
 * Fills the list with the names from NeedTestFunction and runs the chosen one with the typed text.
 * The list and _cachedMethods have to keep the same order, since a command is found by its
 * position.
 */
#include "shell/tester/EventDropdown.h"

#include "engine/core/Node.h"
#include "engine/view/Text.h"
#include "engine/widgets/DropDown.h"
#include "engine/widgets/TextInput.h"
#include "framework/LogUtility.h"
#include "shell/tester/NeedTestFunction.h"

using namespace engine;

COMPONENT_TYPE(
    EventDropdown,
    FIELD(TextValue),
    FIELD(button),
    FIELD(Return),
    FIELD(ReturnText),
    FIELD(dropdown),
    OPERATION(InvokeSelectEvent))

void EventDropdown::OnStart() {
    _cachedMethods = NeedTestFunction::Names();
    // The prompt takes index 0, so command 0 is option 1.
    std::vector<std::string> options{"Select Event type"};
    options.insert(options.end(), _cachedMethods.begin(), _cachedMethods.end());
    dropdown->changed.Add(this, &EventDropdown::ShowOrInhind);
    dropdown->SetOptions(std::move(options));
    dropdown->Choose(0);
}

void EventDropdown::ShowOrInhind(int index) {
    TextValue->GetNode().SetActive(index != 0);
    button->GetNode().SetActive(index != 0);
    Return->SetActive(index != 0);
    TextValue->SetValue("");
    ReturnText->text = "";
}

void EventDropdown::InvokeSelectEvent() {
    // Takes the prompt off again: option 3 is _cachedMethods[2]. At option 0 the button is hidden,
    // as the index would be -1.
    const std::string& command = _cachedMethods[dropdown->Chosen() - 1];
    const std::string argument = TextValue->Value();
    LogUtility::Log("console: ", command, " ", argument);
    NeedTestFunction::Run(command, argument);
    ReturnText->text = command + " done";
}
