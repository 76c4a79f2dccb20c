#pragma once
#include "machine/collecting/CreditSliderController.h"

// With a bar that slides in, and out once the coins have jumped.
class M76_SliderController : public CreditSliderController {
    COMPONENT(M76_SliderController, CreditSliderController)
private:
    void ShowProgress(float share) override;
    const char* TriggerOfOne() const override { return "CollectNormal"; }
    AudioType SoundOfPayment() const override;
    engine::Node& GetLocationObjFromCurrentValue(int) const override { return *CollectBottom; }

    engine::Ref<engine::Node> ProgressTransform; // its parent cuts it off
    engine::Ref<engine::Node> CollectBottom;     // where all that is collected goes
};
