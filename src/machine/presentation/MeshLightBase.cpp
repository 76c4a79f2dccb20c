#include "machine/presentation/MeshLightBase.h"

#include "engine/animation/Tween.h"
#include "engine/core/Node.h"
#include "engine/core/World.h"
#include "engine/view/Mesh.h"

#include <cmath>
#include <limits>

using namespace engine;

COMPONENT_TYPE(
    MeshLightBase,
    FIELD(_mesh),
    FIELD(_rows),
    FIELD(_columns),
    FIELD(_distance),
    FIELD(_corner),
    FIELD(_lampSize))

namespace {

constexpr Color kDark{0, 0, 0, 0}, kAtFirst{128, 128, 128};
constexpr int kEndlessly = std::numeric_limits<int>::max();
constexpr double kForever = std::numeric_limits<double>::infinity();

} // namespace

void MeshLightBase::OnCreate() {
    AddLamps();
    SetAllColors(kAtFirst);
}

void MeshLightBase::AddLamps() {
    const Rect area = GetNode().LocalRect();
    if (_rows > 0)
        return AddRows({}, area.Size(), _columns);
    for (const Vec2 place : GetPlacesAlongEdges(area, _distance, _corner))
        AddLamp(place);
}

std::vector<Vec2> MeshLightBase::GetPlacesAlongEdges(const Rect& area, float distance, float corner) {
    const Vec2 corners[] = {area.min, {area.min.x, area.max.y}, area.max, {area.max.x, area.min.y}, area.min};
    std::vector<Vec2> places;
    for (int side = 0; side < 4; ++side) {
        const Vec2 whole = corners[side + 1] - corners[side];
        const float length = std::hypot(whole.x, whole.y);
        const Vec2 from = corners[side] + whole * (corner / length), way = whole * (1 - 2 * corner / length);
        const int count = 2 * static_cast<int>((length - 2 * corner) / distance / 2);
        for (int i = 0; i < count; ++i)
            places.push_back(from + way * ((static_cast<float>(i) + 0.5f) / static_cast<float>(count)));
    }
    return places;
}

void MeshLightBase::AddRows(Vec2 center, Vec2 size, int columns) {
    for (int row = 0; row < _rows; ++row) {
        const float height = (static_cast<float>(row) + 0.5f) / static_cast<float>(_rows) - 0.5f;
        for (int column = 0; column < columns; ++column) {
            const float width = (static_cast<float>(column) + 0.5f) / static_cast<float>(columns) - 0.5f;
            AddLamp(center + size * Vec2{width, height});
        }
    }
}

void MeshLightBase::AddLamp(Vec2 place) {
    for (const Vec2 corner : {Vec2{-0.5f, 0.5f}, {0.5f, 0.5f}, {0.5f, -0.5f}, {-0.5f, -0.5f}})
        _mesh->points.push_back(place + corner * _lampSize);
}

void MeshLightBase::ActHideAllLightBehaviour() {
    ActSetAllLightSingleColorBehaviour(kDark);
}

void MeshLightBase::ActSetAllLightSingleColorBehaviour(Color color) {
    StopSteps();
    SetAllColors(color);
}

void MeshLightBase::ActMarqueeBahaviourCount(
    int startIndex, std::vector<Color> colors, float circles, Color background, float period) {
    StopSteps();
    Start(MoveRuns({startIndex}, std::move(colors), CountSteps(circles), kForever, background, period));
}

void MeshLightBase::ActMarqueeBahaviourTime(
    int startIndex, std::vector<Color> colors, float duration, Color background, float period) {
    StopSteps();
    Start(MoveRuns({startIndex}, std::move(colors), kEndlessly, duration, background, period));
}

void MeshLightBase::ActDoubleMarqueeBahaviourCount(
    int startIndex,
    int rangeIndex,
    std::vector<Color> colors,
    float circles,
    Color background,
    float period) {
    StopSteps();
    Start(MoveRuns(
        {startIndex, startIndex + rangeIndex},
        std::move(colors),
        CountSteps(circles),
        kForever,
        background,
        period));
}

void MeshLightBase::ActNeonLightsFlickerBehaviour(std::vector<Color> colors, float period, int rounds) {
    StopSteps();
    Start(Flicker(std::move(colors), period, rounds));
}

void MeshLightBase::ActLightFadeBehaviour(Color color, float duration, int times) {
    StopSteps();
    Start(Fade(color, duration, times));
}

int MeshLightBase::CountSteps(float circles) const {
    return static_cast<int>(circles * static_cast<float>(LampCount()));
}

Step MeshLightBase::MoveRuns(
    std::vector<int> starts,
    std::vector<Color> colors,
    int steps,
    double duration,
    Color background,
    float period) {
    SetAllColors(background);
    const Clock& clock = World::Current().clock;
    const double begin = clock.RealTime();
    for (int step = 1; step <= steps && clock.RealTime() - begin < duration; ++step) {
        SetAllColors(background);
        for (const int start : starts) {
            for (int i = 0; i < std::ssize(colors); ++i)
                SetColor(start + step + i, colors[i]);
        }
        co_await Seconds(period);
    }
}

Step MeshLightBase::Flicker(std::vector<Color> colors, float period, int rounds) {
    for (int round = 0; round < rounds; ++round) {
        for (const Color color : colors) {
            SetAllColors(color);
            co_await Seconds(period);
        }
    }
}

Step MeshLightBase::Fade(Color color, float duration, int times) {
    const auto show = [this, color](float share) {
        SetAllColors(
            {color.r, color.g, color.b, static_cast<std::uint8_t>(std::lround(share * float(color.a)))});
    };
    for (int i = 0; i < times; ++i) {
        co_await Tween(duration, Ease::InOutSine, [show](float share) { show(1 - share); });
        co_await Tween(duration, Ease::InOutSine, show);
    }
}

int MeshLightBase::LampCount() const {
    return static_cast<int>(_mesh->points.size()) / 4;
}

Color MeshLightBase::GetColor(int lamp) const {
    return _mesh->colors[4 * lamp];
}

void MeshLightBase::SetColor(int lamp, Color color) {
    std::fill_n(_mesh->colors.begin() + 4 * (lamp % LampCount()), 4, color);
}

void MeshLightBase::SetAllColors(Color color) {
    _mesh->colors.assign(_mesh->points.size(), color);
}
