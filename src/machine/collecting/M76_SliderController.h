#pragma once
#include "machine/collecting/SliderControllerBase.h"

namespace engine {
class Text;
} // namespace engine

class AnimatorBehaviour;
class CoreCollectSpinData;

// A bar with credits: all that is collected adds to them, and a full one has a button that pays them, also
// while the reels turn.
class M76_SliderController : public SliderControllerBase {
    COMPONENT(M76_SliderController, SliderControllerBase)
public:
    void Init(PuzzleMachine& machine) override;
    void OnFrame() override;
    void OnClickGetRewardButton();

private:
    void SetValue(float value) override;
    void UpdateSingleValue() override;
    engine::Node& GetLocationObjFromCurrentValue(int) const override { return *CollectBottom; }
    void UpdateCollectButton();
    void OnPaid(int);

    engine::Ref<engine::Node> ProgressTransform; // slides in from the left of the parent that cuts it off
    engine::Ref<engine::Node> CollectBottom;     // where all that is collected goes
    engine::Ref<engine::Node> CollectButton;
    engine::Ref<engine::Text> CollectCoin;
    engine::Ref<AnimatorBehaviour> _animator;
    int CollectTagEndIndex = 1; // the moment of "CollectBig" at which the bar runs out

    const CoreCollectSpinData* _collectSpinData = nullptr;
    float _value = 0, _shown = 0;
    bool _isPaying = false;
};
