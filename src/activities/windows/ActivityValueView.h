#pragma once
#include "engine/core/Component.h"

#include <string>

enum class ActivityType;

// Writes the value of an open event into the text of its node, or into the path of its picture, between two
// others: "2" and "X", or "Images/Lobby/", "M87" and "_big".
class ActivityValueView : public engine::Component {
    COMPONENT(ActivityValueView, engine::Component)
public:
    void OnStart() override;

private:
    ::ActivityType ActivityType{};
    std::string Before, After;
};
