#pragma once
#include "engine/core/Enum.h"
#include "machine/collecting/SliderControllerBase.h"

#include <vector>

class CompassSymbol;

ENUM(CompassSliderDir, Horizontal, Vertical)

// A row with a place for each thing that is needed, which fills from its first one.
class M36_SliderController : public SliderControllerBase {
    COMPONENT(M36_SliderController, SliderControllerBase)
public:
    void Init(PuzzleMachine& machine) override;

private:
    void SetValue(float value) override;
    void UpdateSingleValue() override;
    engine::Node& GetLocationObjFromCurrentValue(int offset) const override;

    engine::Ref<CompassSymbol> _compassItem;          // the first one, of which the others are copies
    engine::Ref<engine::Node> _compassBackgroundRect; // they spread over it, in equal steps
    CompassSliderDir _dir = CompassSliderDir::Horizontal;
    float _compassOffset = 0; // from its ends to the middle of the first and the last

    std::vector<CompassSymbol*> _compassSymbolList;
    int _currentCollectNum = 0;
};
