#pragma once
#include "machine/collecting/CreditSliderController.h"

namespace engine {
class Image;
} // namespace engine

// With a picture that fills, and runs out as soon as it is paid.
class M81_SliderController : public CreditSliderController {
    COMPONENT(M81_SliderController, CreditSliderController)
private:
    void ShowProgress(float share) override;
    const char* TriggerOfOne() const override { return "Collect"; }
    AudioType SoundOfPayment() const override;
    engine::Node& GetLocationObjFromCurrentValue(int) const override { return *CollectTarget; }

    engine::Ref<engine::Image> ProgressImage;
    engine::Ref<engine::Node> CollectTarget; // where all that is collected goes
};
