#include "machine/presentation/NewMachinePaytable.h"

#include "engine/core/Node.h"

COMPONENT_TYPE(
    NewMachinePaytable,
    FIELD(RuleNodes),
    FIELD(LeftButton),
    FIELD(RightButton),
    OPERATION(OnSwitchButtonClick))

void NewMachinePaytable::ShowRule() {
    _index = 0;
    UpdateView();
}

void NewMachinePaytable::OnSwitchButtonClick(int pageChange) {
    const int count = static_cast<int>(RuleNodes.size());
    _index = (_index + pageChange + count) % count;
    UpdateView();
}

void NewMachinePaytable::RemovePage(engine::Node& page) {
    page.SetActive(false);
    std::erase(RuleNodes, &page);
}

void NewMachinePaytable::UpdateView() {
    for (int i = 0; i < std::ssize(RuleNodes); ++i)
        RuleNodes[i]->SetActive(i == _index);
    for (const auto& button : {LeftButton, RightButton})
        button->SetActive(RuleNodes.size() > 1);
    PageChanged.Raise();
}
