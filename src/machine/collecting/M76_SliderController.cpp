#include "machine/collecting/M76_SliderController.h"

#include "engine/core/Node.h"
#include "tables/AudioType.h"

COMPONENT_TYPE(M76_SliderController, FIELD(ProgressTransform), FIELD(CollectBottom))

void M76_SliderController::ShowProgress(float share) {
    const float width = ProgressTransform->Size().x;
    ProgressTransform->SetPosition({width * std::clamp(share - 1, -1.0f, 0.0f), 0, 0});
}

AudioType M76_SliderController::SoundOfPayment() const {
    return AudioType::M76_Collect_Onclick;
}
