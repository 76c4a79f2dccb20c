#pragma once
#include "engine/view/Atlas.h"
#include "engine/view/Graphic.h"

namespace engine {

// Free shapes with a colour at each corner: strings of lamps, wheels, rays. All of it may change at any time.
class Mesh : public Graphic {
    COMPONENT(Mesh, Graphic)
public:
    std::string sprite;         // empty for plain colours
    std::vector<Vec2> points;   // in the space of the node: four for each quad, in order around it
    std::vector<Color> colors;  // of the points; white where there are none
    std::vector<Vec2> uvs;      // in the picture, from its upper left; without them each quad shows all of it
    std::vector<int> triangles; // three points for each; without them the points are quads

    void Draw(Painter& painter) override;
    std::vector<std::string> Pictures() const override { return {sprite}; }
    void Check(std::vector<std::string>& problems) override;
};

} // namespace engine
