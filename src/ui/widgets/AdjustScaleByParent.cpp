#include "ui/widgets/AdjustScaleByParent.h"

#include "engine/core/Node.h"
#include "utility/DeviceUtility.h"

using namespace engine;

COMPONENT_TYPE(
    AdjustScaleByParent, OPTIONAL(ParentTransform), OPTIONAL(SelfTransform), FIELD(Direction), FIELD(Percent))
COMPONENT_TYPE(AdjustScaleByParentWithLimit, FIELD(Min), FIELD(Max))
COMPONENT_TYPE(AdjustScaleByParentFillParent)

void AdjustScaleByParent::Adjust() {
    if (!SelfTransform)
        return;
    const float scale = GetScale();
    SelfTransform->SetScale({scale, scale, 1});
}

float AdjustScaleByParent::GetScale() const {
    if (Percent <= 0 || !ParentTransform)
        return 0;
    const Vec2 parent = ParentTransform->Size(), own = SelfTransform->Size();
    const bool isWidth = Direction == AdjustDirection::Width;
    const float size = isWidth ? own.x : own.y;
    return size == 0 ? 0 : (isWidth ? parent.x : parent.y) * Percent / size;
}

float AdjustScaleByParentWithLimit::GetScale() const {
    return std::clamp(Base::GetScale(), Min, Max);
}

void AdjustScaleByParentFillParent::OnCreate() {
    if (!ParentTransform)
        ParentTransform = GetNode().Parent();
}

void AdjustScaleByParentFillParent::Adjust() {
    if (ParentTransform) {
        const Vec2 size = ParentTransform->Size();
        Direction =
            size.x > size.y * DeviceUtility::DesignRatio ? AdjustDirection::Height : AdjustDirection::Width;
    }
    Base::Adjust();
}
