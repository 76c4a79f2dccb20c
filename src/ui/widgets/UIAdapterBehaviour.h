#pragma once
#include "engine/core/Component.h"
#include "engine/core/Geometry.h"

#include <optional>

// Shows a view larger on tablets, where there is room above and below, and in windows while they have that
// shape.
class UIAdapterBehaviour : public engine::Component {
    COMPONENT(UIAdapterBehaviour, engine::Component)
public:
    void UpdateScale(engine::Vec3 scale); // in place of its own; does nothing on other screens

    // By itself, when it is first shown.
    void EnableAutoAdapt() { _autoAdapt = true; }
    void DisableAutoAdapt() { _autoAdapt = false; }
    void OnStart() override;
    void OnFrame() override;

private:
    engine::Vec3 _ipadScale{1.1f, 1.1f, 1};
    bool _autoAdapt = true;
    std::optional<engine::Vec3> _tabletScale;
    std::optional<engine::Vec3> _ownScale; // to return to, while it is larger
};
