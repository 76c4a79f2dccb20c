#pragma once
#include "machine/collecting/SliderControllerBase.h"

namespace engine {
class Image;
} // namespace engine

// A bar that rises, with a line for each thing that it needs.
class M40_SliderController : public SliderControllerBase {
    COMPONENT(M40_SliderController, SliderControllerBase)
public:
    void Init(PuzzleMachine& machine) override;
    void OnFrame() override;

private:
    void SetValue(float value) override { _value = value; }
    engine::Node& GetLocationObjFromCurrentValue(int) const override { return *_collectBottom; }

    engine::Ref<engine::Image> _slider;
    engine::Ref<engine::Node> _cutoffLine, _rowParent; // the first line is hidden, the others are its copies
    engine::Ref<engine::Node> _collectBottom;          // where all that is collected goes

    float _value = 0;
};
