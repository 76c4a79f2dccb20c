#pragma once
#include "config/MapWheelConfig.h"
#include "engine/core/Enum.h"
#include "shell/windows/PopUpControler.h"

#include <string>

namespace engine {
class Mesh;
class Text;
} // namespace engine

// The wheel of the hourly bonus. HourBonusManager has already drawn and paid the prize; this shows it.
class HourBonusWheel : public PopUpControler {
    COMPONENT(HourBonusWheel, PopUpControler)
public:
    void OnStart() override;
    void Hide() override;
    void OnSpinClick();

private:
    void DrawCell(int index, float firstAngle); // degrees from the pointer
    engine::Step Roll();

    engine::Ref<engine::Node> _rotary; // turns
    engine::Ref<engine::Mesh> _cells, _shine;
    engine::Ref<engine::Node> _spin, _collect; // buttons, one of which shows
    engine::Ref<engine::Text> _totalCredits;
    std::string _valueTemplate; // the prize on a cell

    MapWheel _wheel;
    bool _isRolling = false;
};
