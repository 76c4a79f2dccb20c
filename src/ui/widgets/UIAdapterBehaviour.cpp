#include "ui/widgets/UIAdapterBehaviour.h"

#include "engine/core/Node.h"
#include "utility/DeviceUtility.h"

using namespace engine;

COMPONENT_TYPE(UIAdapterBehaviour, FIELD(_ipadScale), FIELD(_autoAdapt))

void UIAdapterBehaviour::OnStart() {
    const Vec3 own = GetNode().GetPlace().scale;
    if (_autoAdapt)
        UpdateScale({own.x * _ipadScale.x, own.y * _ipadScale.y, own.z * _ipadScale.z});
}

void UIAdapterBehaviour::UpdateScale(Vec3 scale) {
    if (DeviceUtility::IsIPadResolution())
        GetNode().SetScale(scale);
}
