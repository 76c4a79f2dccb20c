#include "machine/presentation/MeshLight.h"

#include "engine/core/Node.h"
#include "engine/view/Mesh.h"
#include "utility/RandomUtility.h"

using namespace engine;

COMPONENT_TYPE(MeshLight, FIELD(_mesh), FIELD(_rows), FIELD(_columns), FIELD(_lampSize))

namespace {

// So far along the edge, clockwise from the lower left corner.
Vec2 GetPointOnEdge(const Rect& area, float way) {
    const Vec2 size = area.Size();
    if (way < size.y)
        return {area.min.x, area.min.y + way};
    way -= size.y;
    if (way < size.x)
        return {area.min.x + way, area.max.y};
    way -= size.x;
    if (way < size.y)
        return {area.max.x, area.max.y - way};
    return {area.max.x - (way - size.y), area.min.y};
}

Color GetColor(LightPattern pattern, const std::vector<Color>& colors, std::size_t turn, std::size_t row) {
    switch (pattern) {
    case LightPattern::Flow:
        return colors[(row + colors.size() - turn) % colors.size()];
    case LightPattern::Flicker:
        return colors[turn];
    case LightPattern::Twinkle:
        break;
    }
    return RandomUtility::RandomIndexWithoutRandomGenerator(colors);
}

} // namespace

void MeshLight::OnCreate() {
    const Rect area = GetNode().LocalRect();
    const Vec2 size = area.Size();
    for (int row = 0; row < _rows; ++row) {
        const float height = (static_cast<float>(row) + 0.5f) / static_cast<float>(_rows);
        if (_columns == 0)
            AddLamp(GetPointOnEdge(area, height * 2 * (size.x + size.y)));
        for (int column = 0; column < _columns; ++column) {
            const float width = (static_cast<float>(column) + 0.5f) / static_cast<float>(_columns);
            AddLamp(area.min + size * Vec2{width, height});
        }
    }
}

void MeshLight::AddLamp(Vec2 place) {
    for (const Vec2 corner : {Vec2{-0.5f, 0.5f}, {0.5f, 0.5f}, {0.5f, -0.5f}, {-0.5f, -0.5f}})
        _mesh->points.push_back(place + corner * _lampSize);
}

void MeshLight::Show(Color color) {
    StopSteps();
    _mesh->colors.assign(_mesh->points.size(), color);
}

void MeshLight::Play(LightPattern pattern, std::vector<Color> colors, float period) {
    StopSteps();
    if (!colors.empty())
        Start(Run(pattern, std::move(colors), period));
}

Step MeshLight::Run(LightPattern pattern, std::vector<Color> colors, float period) {
    const std::size_t lampsInRow = std::max(_columns, 1);
    for (std::size_t turn = 0;; turn = (turn + 1) % colors.size()) {
        _mesh->colors.clear();
        for (std::size_t lamp = 0; lamp < _mesh->points.size() / 4; ++lamp)
            _mesh->colors.insert(_mesh->colors.end(), 4, GetColor(pattern, colors, turn, lamp / lampsInRow));
        co_await Seconds(period);
    }
}
