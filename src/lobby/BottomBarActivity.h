#pragma once
#include "engine/core/Component.h"

// The place in the lobby's bottom bar for the entrance of one event. As long as none is there, it says why.
// Events come here by way of PopWindowManager, anew with each lobby.
class BottomBarActivity : public engine::Component {
    COMPONENT(BottomBarActivity, engine::Component)
public:
    bool TryRegisterActivity(engine::Node* entrance); // false if another one is here
    void UnRegisterActivity(engine::Node* entrance);  // whose owner keeps it; others are ignored
    void ShowTips();

    void OnLateFrame() override;

private:
    engine::Ref<engine::Node> _activityContainer;
    engine::Ref<engine::Node> _defaultObject, _defaultEntranceTips; // while there is no event
    float _showTipsTime = 1;                                        // seconds

    engine::Ref<engine::Node> _registedObj;
};
