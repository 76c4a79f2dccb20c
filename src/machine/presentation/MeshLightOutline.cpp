#include "machine/presentation/MeshLightOutline.h"

#include "machine/presentation/MeshLightBase.h"

#include <algorithm>

using namespace engine;

COMPONENT_TYPE(MeshLightOutline, FIELD(_meshLights))

void MeshLightOutline::OutLineActHideAllLightBehaviour() {
    for (const auto& light : _meshLights)
        light->ActHideAllLightBehaviour();
}

// Those without a colour keep theirs.
void MeshLightOutline::OutLineActSetAllLightSingleColorBehaviour(const std::vector<Color>& colors) {
    for (std::size_t i = 0; i < std::min(_meshLights.size(), colors.size()); ++i)
        _meshLights[i]->ActSetAllLightSingleColorBehaviour(colors[i]);
}

void MeshLightOutline::OutLineActMarqueeBahaviourByCount(
    int startIndex, const ColorLists& colors, float circles, Color background, float period) {
    for (std::size_t i = 0; i < std::min(_meshLights.size(), colors.size()); ++i)
        _meshLights[i]->ActMarqueeBahaviourCount(startIndex, colors[i], circles, background, period);
}

void MeshLightOutline::OutLineActNeonLightsFlickerBehaviour(
    const ColorLists& colors, float period, int rounds) {
    for (std::size_t i = 0; i < std::min(_meshLights.size(), colors.size()); ++i)
        _meshLights[i]->ActNeonLightsFlickerBehaviour(colors[i], period, rounds);
}
