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
    _tabletScale = scale;
    if (_ownScale)
        GetNode().SetScale(scale);
    else
        OnFrame();
}

// Only a change of shape touches the node, so that others may scale it, too.
void UIAdapterBehaviour::OnFrame() {
    const bool isLarger = _tabletScale && DeviceUtility::IsIPadResolution();
    if (isLarger == _ownScale.has_value())
        return;
    const Vec3 last = GetNode().GetPlace().scale;
    GetNode().SetScale(isLarger ? *_tabletScale : *_ownScale);
    _ownScale = isLarger ? std::optional(last) : std::nullopt;
}
