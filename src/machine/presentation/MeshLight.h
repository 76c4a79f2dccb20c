#pragma once
#include "engine/core/Component.h"
#include "engine/core/Geometry.h"

#include <vector>

namespace engine {
class Mesh;
} // namespace engine

// How lamps show a list of colours.
ENUM(
    LightPattern,
    Flow,    // side by side, and on from row to row
    Flicker, // all lamps in one, then in the next
    Twinkle) // each lamp in any of them

// Little lamps, drawn as one mesh: a string along the edge of the node, or rows from its lower to its upper
// edge.
class MeshLight : public engine::Component {
    COMPONENT(MeshLight, engine::Component)
public:
    void OnCreate() override;

    // Each ends what the lamps did before.
    void Show(engine::Color color);
    void
    Play(LightPattern pattern, std::vector<engine::Color> colors, float period); // seconds for each change

private:
    engine::Step Run(LightPattern pattern, std::vector<engine::Color> colors, float period);
    void AddLamp(engine::Vec2 place);

    engine::Ref<engine::Mesh> _mesh;
    int _rows = 1;
    int _columns = 0; // 0 for a string along the edge
    float _lampSize = 24;
};
