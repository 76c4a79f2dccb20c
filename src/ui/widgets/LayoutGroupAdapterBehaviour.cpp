/*
 * On tablet resolutions, changes a grid's cell size and a row's spacing and left padding once at
 * the start; elsewhere both layouts keep their own values.
 */
#include "ui/widgets/LayoutGroupAdapterBehaviour.h"

#include "engine/widgets/GridLayout.h"
#include "engine/widgets/LinearLayout.h"
#include "utility/DeviceUtility.h"

using namespace engine;

COMPONENT_TYPE(
    LayoutGroupAdapterBehaviour,
    FIELD(_scaleIpad),
    FIELD(_spacing),
    FIELD(_leftPadding),
    OPTIONAL(_layoutGroup),
    OPTIONAL(_horizontalLayoutGroup))

void LayoutGroupAdapterBehaviour::OnStart() {
    if (!DeviceUtility::IsIPadResolution())
        return;
    // This multiplies what is there, so a second run would enlarge the cells again: 100 becomes
    // 110, then 121. The row's values below are simply replaced.
    if (_layoutGroup)
        _layoutGroup->cellSize = _layoutGroup->cellSize * Vec2{_scaleIpad.x, _scaleIpad.y};
    if (_horizontalLayoutGroup) {
        _horizontalLayoutGroup->spacing = _spacing;
        _horizontalLayoutGroup->left = static_cast<float>(_leftPadding);
    }
}
