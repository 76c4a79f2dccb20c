#pragma once
#include "engine/core/Component.h"

#include <vector>

// Pages of rules, with buttons that lead around them.
class NewMachinePaytable : public engine::Component {
    COMPONENT(NewMachinePaytable, engine::Component)
public:
    void ShowRule(); // the first page
    void OnSwitchButtonClick(int pageChange);
    void RemovePage(engine::Node& page); // which the machine has no use for

    engine::Event<> PageChanged;

private:
    void UpdateView();

    std::vector<engine::Ref<engine::Node>> RuleNodes;
    engine::Ref<engine::Node> LeftButton, RightButton;
    int _index = 0;
};
