#pragma once
#include "engine/core/Component.h"
#include "engine/core/Geometry.h"

#include <array>
#include <vector>

class MeshLightBase;

// The lamps around the reels: four rings, one for each side, which do the same in colours of their own.
class MeshLightOutline : public engine::Component {
    COMPONENT(MeshLightOutline, engine::Component)
public:
    using ColorLists = std::array<std::vector<engine::Color>, 4>; // by ring

    void OutLineActHideAllLightBehaviour();
    void OutLineActSetAllLightSingleColorBehaviour(const std::vector<engine::Color>& colors); // by ring
    void OutLineActMarqueeBahaviourByCount(
        int startIndex, const ColorLists& colors, float circles, engine::Color background, float period);
    void OutLineActNeonLightsFlickerBehaviour(const ColorLists& colors, float period, int rounds);

private:
    std::vector<engine::Ref<MeshLightBase>> _meshLights;
};
