#pragma once
#include "engine/core/Enum.h"
#include "machine/collecting/SliderControllerBase.h"

namespace engine {
class Text;
} // namespace engine

class AnimatorBehaviour;
class CoreCollectSpinData;
enum class AudioType;

// A meter with credits: all that is collected adds to them, and a full one has a button that pays them, also
// while the reels turn.
class CreditSliderController : public SliderControllerBase {
    COMPONENT(CreditSliderController, SliderControllerBase)
public:
    void Init(PuzzleMachine& machine) override;
    void OnFrame() override;
    void OnClickGetRewardButton();

protected:
    virtual void ShowProgress(float share) = 0;
    virtual const char* TriggerOfOne() const = 0; // of the animation when one arrives
    virtual AudioType SoundOfPayment() const = 0;

private:
    void SetValue(float value) override;
    void UpdateSingleValue() override;
    void UpdateCollectButton();
    void OnPaid(int);

    engine::Ref<engine::Node> CollectButton;
    engine::Ref<engine::Text> CollectCoin;
    engine::Ref<AnimatorBehaviour> _animator;
    int CollectTagEndIndex = -1; // the moment of "CollectBig" at which the meter runs out; -1 for its start

    const CoreCollectSpinData* _collectSpinData = nullptr;
    float _value = 0, _shown = 0;
    bool _isPaying = false;
};
