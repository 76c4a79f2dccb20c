#include "ui/scenes/CanvasScalerAdaptor.h"

#include "engine/core/World.h"
#include "ui/scenes/WideResolutionHelper.h"

COMPONENT_TYPE(CanvasScalerAdaptor, FIELD(_shouldAdaptIpad), FIELD(_matchOnIpad))

void CanvasScalerAdaptor::OnFrame() {
    if (_shouldAdaptIpad && DeviceUtility::IsIPadResolution())
        SetWeight(_matchOnIpad);
    else
        SetWeight(WideResolutionHelper::ShouldAdapt() ? std::optional(1.0f) : std::nullopt);
}

void CanvasScalerAdaptor::SetWeight(std::optional<float> heightWeight) {
    if (heightWeight == _weight)
        return;
    _weight = heightWeight;
    engine::World::Current().screen.SetHeightWeight(heightWeight);
}
