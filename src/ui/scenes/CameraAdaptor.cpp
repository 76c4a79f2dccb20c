#include "ui/scenes/CameraAdaptor.h"

#include "engine/core/World.h"
#include "ui/scenes/WideResolutionHelper.h"

COMPONENT_TYPE(CameraAdaptor)

void CameraAdaptor::OnFrame() {
    SetBorder(WideResolutionHelper::GetBlackBorderWidth());
}

void CameraAdaptor::SetBorder(float width) {
    if (width == _border)
        return; // a screen that shakes has a viewport of its own
    _border = width;
    engine::World::Current().screen.SetViewport({{width, 0}, {1 - width, 1}});
}
