#pragma once
#include "engine/core/Component.h"
#include "engine/core/Geometry.h"

namespace engine {
class GridLayout;
class LinearLayout;
} // namespace engine

// Gives the cells of a grid and of a row more room on tablets. It decides when it is first shown.
class LayoutGroupAdapterBehaviour : public engine::Component {
    COMPONENT(LayoutGroupAdapterBehaviour, engine::Component)
public:
    void OnStart() override;

private:
    engine::Vec3 _scaleIpad{1.1f, 1.1f, 1}; // of the grid's cells
    float _spacing = -80;                   // of the row
    int _leftPadding = 380;
    engine::Ref<engine::GridLayout> _layoutGroup;
    engine::Ref<engine::LinearLayout> _horizontalLayoutGroup;
};
