#include "machine/collecting/M81_SliderController.h"

#include "engine/view/Image.h"
#include "tables/AudioType.h"

COMPONENT_TYPE(M81_SliderController, FIELD(ProgressImage), FIELD(CollectTarget))

void M81_SliderController::ShowProgress(float share) {
    ProgressImage->fill = share;
}

AudioType M81_SliderController::SoundOfPayment() const {
    return AudioType::M81_CollectCollect;
}
