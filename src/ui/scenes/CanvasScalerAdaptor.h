#pragma once
#include "engine/core/Component.h"

#include <optional>

// Says how its scene fits screens of other proportions, as long as it is shown: very wide ones keep the
// height of the design, tablets can show it larger than it would fit by its width. The others show all of it.
class CanvasScalerAdaptor : public engine::Component {
    COMPONENT(CanvasScalerAdaptor, engine::Component)
public:
    void OnFrame() override;
    void OnDisable() override { SetWeight({}); }

private:
    void SetWeight(std::optional<float> heightWeight); // see engine::Screen

    bool _shouldAdaptIpad = false;
    float _matchOnIpad = 0.3f;
    std::optional<float> _weight; // as last set
};
