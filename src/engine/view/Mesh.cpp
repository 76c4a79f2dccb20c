#include "engine/view/Mesh.h"

#include "engine/core/World.h"
#include "engine/view/Painter.h"

#include <array>

namespace engine {

COMPONENT_TYPE(Mesh, FIELD(sprite), FIELD(points), FIELD(colors), FIELD(uvs), FIELD(triangles))

void Mesh::Draw(Painter& painter) {
    Atlas& atlas = World::Current().atlas;
    const SpriteHandle picture = sprite.empty() ? atlas.White() : atlas.Find(sprite);
    if (!picture || color.a == 0)
        return;

    const auto corner = [&](std::size_t i) {
        constexpr Vec2 kWhole[] = {{0, 0}, {1, 0}, {1, 1}, {0, 1}};
        const Vec2 uv = i < uvs.size() ? uvs[i] : kWhole[i % 4];
        const Color own = i < colors.size() ? colors[i] : Color();
        return Vertex{points[i], own * color, picture->uv.min + picture->uv.Size() * uv};
    };
    if (triangles.empty()) {
        for (std::size_t i = 0; i + 3 < points.size(); i += 4)
            painter.Quad({corner(i), corner(i + 1), corner(i + 2), corner(i + 3)}, picture->page);
        return;
    }
    for (std::size_t i = 0; i + 2 < triangles.size(); i += 3) {
        const Vertex last = corner(triangles[i + 2]);
        painter.Quad({corner(triangles[i]), corner(triangles[i + 1]), last, last}, picture->page);
    }
}

void Mesh::Check(std::vector<std::string>& problems) {
    Graphic::Check(problems);
    if (triangles.empty() && points.size() % 4 != 0)
        problems.push_back("its points are not four for each quad");
    for (const int point : triangles) {
        if (point < 0 || point >= static_cast<int>(points.size()))
            return problems.push_back(
                "a triangle has the point " + std::to_string(point) + ", which is none");
    }
}

} // namespace engine
