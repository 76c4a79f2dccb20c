#pragma once
#include "engine/core/Component.h"
#include "engine/core/Geometry.h"

// Shows a view larger on tablets, where there is room above and below.
class UIAdapterBehaviour : public engine::Component {
    COMPONENT(UIAdapterBehaviour, engine::Component)
public:
    void UpdateScale(engine::Vec3 scale); // in place of its own; does nothing on other screens

    // By itself, when it is first shown.
    void EnableAutoAdapt() { _autoAdapt = true; }
    void DisableAutoAdapt() { _autoAdapt = false; }
    void OnStart() override;

private:
    engine::Vec3 _ipadScale{1.1f, 1.1f, 1};
    bool _autoAdapt = true;
};
