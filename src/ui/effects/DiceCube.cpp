/*
 * Draws a die with rounded edges as a flat mesh, without a 3D camera. Show picks the rotation that
 * brings a number to the top, and Draw calls Build when a turn or the width has changed. Build
 * turns points of all six sides, projects them to the plane, lights them and keeps the quads that
 * face the player, over an outline made from the rim of all points. Side i carries _faces[i] pips,
 * which ties the table of sides to the field.
 */
#include "ui/effects/DiceCube.h"

#include "engine/core/Node.h"

#include <array>
#include <cmath>
#include <numbers>
#include <ranges>

using namespace engine;

COMPONENT_TYPE(DiceCube, FIELD(rotation), FIELD(tumble), FIELD(lean), FIELD(_faces))

namespace {

constexpr float kDegree = std::numbers::pi_v<float> / 180;

// Where the player looks from, above the table's plane.
const float kHeight = std::sin(57 * kDegree), kDistance = std::cos(57 * kDegree);

constexpr float kRound = 0.3f;    // of the edges, where half a die is 1
constexpr float kOutline = 0.06f; // around the die
constexpr float kFade = 5;        // units, of its edge on both sides together
constexpr Color kInk{20, 6, 54, 255};
constexpr Vec3 kLight{-0.35f, 0.86f, -0.37f}; // where it comes from
constexpr Vec3 kShade{0.36f, 0.42f, 0.72f};   // what is left of a colour on the far side of it

// How a side lies, and which turn brings it to the top.
struct Side {
    Vec3 out, right, down; // of its picture
    Vec3 toTop;
};
// Opposite sides stand in pairs. For the third one, 90 degrees about z take its out {1, 0, 0} to
// {0, 1, 0}, which is up.
constexpr Side kSides[] = {
    {{0, 1, 0}, {1, 0, 0}, {0, 0, -1}, {0, 0, 0}},
    {{0, -1, 0}, {1, 0, 0}, {0, 0, 1}, {180, 0, 0}},
    {{1, 0, 0}, {0, 0, 1}, {0, -1, 0}, {0, 0, 90}},
    {{-1, 0, 0}, {0, 0, -1}, {0, -1, 0}, {0, 0, 270}},
    {{0, 0, 1}, {-1, 0, 0}, {0, -1, 0}, {270, 0, 0}},
    {{0, 0, -1}, {1, 0, 0}, {0, -1, 0}, {90, 0, 0}},
};

// Lines over a side: it is flat between the third and the fourth.
constexpr float kLines[] = {-1, -1 + 0.4f * kRound, -1 + kRound, 1 - kRound, 1 - 0.4f * kRound, 1};

float Dot(Vec3 a, Vec3 b) {
    return a.x * b.x + a.y * b.y + a.z * b.z;
}

// Turns about z first, then x, then y. The order matters: the angles in kSides and in the fields
// mean something else in another one.
Vec3 Turn(Vec3 point, Vec3 degrees) {
    const auto turn = [](float& from, float& to, float angle) {
        const float sine = std::sin(angle * kDegree), cosine = std::cos(angle * kDegree);
        from = std::exchange(to, from * sine + to * cosine) * -sine + from * cosine;
    };
    turn(point.x, point.y, degrees.z);
    turn(point.y, point.z, degrees.x);
    turn(point.z, point.x, degrees.y);
    return point;
}

// As seen by the player.
Vec2 Project(Vec3 point) {
    // Depth is dropped without perspective: a step up counts about 0.54 on the screen, a step back
    // on the table 0.84.
    return {point.x, point.y * kDistance + point.z * kHeight};
}

float Cross(Vec2 a, Vec2 b) {
    return a.x * b.y - a.y * b.x;
}

// Those around all others, in order.
std::vector<Vec2> FindRim(std::vector<Vec2> points) {
    std::ranges::sort(points, [](Vec2 a, Vec2 b) { return a.x != b.x ? a.x < b.x : a.y < b.y; });
    std::vector<Vec2> rim;
    // Sorted points are walked to the right for the lower half and back for the upper one. A point
    // that makes no left turn is dropped, so of (0, 0), (1, 0), (2, 0) the middle one goes. The
    // limit least keeps the way back from eating into the finished lower half.
    const auto add = [&rim](Vec2 point, std::size_t least) {
        while (rim.size() > least && Cross(rim.back() - rim[rim.size() - 2], point - rim.back()) <= 0)
            rim.pop_back();
        rim.push_back(point);
    };
    for (const Vec2 point : points)
        add(point, 1);
    const std::size_t below = rim.size();
    for (const Vec2 point : points | std::views::reverse | std::views::drop(1))
        add(point, below);
    rim.pop_back(); // the first one again
    return rim;
}

Color Lit(Vec3 normal) {
    // A side facing up gets 0.62 + 0.5 * 0.86 = 1.05, cut to 1, and stays white; one facing away
    // from the light gets 0.12 and becomes 111, 124, 192.
    const float light = std::clamp(0.62f + 0.5f * Dot(normal, kLight), 0.0f, 1.0f);
    const auto part = [light](float shade) {
        return static_cast<std::uint8_t>(255 * (shade + (1 - shade) * light));
    };
    return {part(kShade.x), part(kShade.y), part(kShade.z), 255};
}

} // namespace

void DiceCube::Show(int pips) {
    // A number that no side has leaves the rotation as it is.
    const auto face = std::ranges::find(_faces, pips);
    if (face != _faces.end())
        rotation = kSides[face - _faces.begin()].toTop;
}

int DiceCube::Top() const {
    // Tumble and lean are included, so in mid-roll this is the side that is highest at that
    // moment.
    const auto height = [this](const Side& side) { return Turned(side.out).y; };
    return _faces[std::ranges::max_element(kSides, {}, height) - kSides];
}

void DiceCube::Draw(Painter& painter) {
    const float width = GetNode().LocalRect().Size().x;
    const bool isTurned = rotation != _builtRotation || tumble != _builtTumble || lean != _builtLean;
    if (points.empty() || isTurned || width != _builtWidth) {
        _builtRotation = rotation;
        _builtTumble = tumble;
        _builtLean = lean;
        _builtWidth = width;
        Build();
    }
    Mesh::Draw(painter);
}

Vec3 DiceCube::Turned(Vec3 point) const {
    // The lean comes last and so tips the die as a whole, however it has been turned before.
    return Turn(Turn(Turn(point, rotation), tumble), {-lean, 0, 0});
}

void DiceCube::Build() {
    points.clear();
    colors.clear();
    uvs.clear();
    // Turning is linear, so three turned axes are enough to place every point below without
    // further sines.
    const std::array axes{Turned({1, 0, 0}), Turned({0, 1, 0}), Turned({0, 0, 1})};
    const auto turned = [&axes](Vec3 point) {
        return axes[0] * point.x + axes[1] * point.y + axes[2] * point.z;
    };
    struct Corner {
        Vec2 place, uv;
        Color color;
    };
    constexpr std::size_t kCount = std::size(kLines);
    std::array<std::array<std::array<Corner, kCount>, kCount>, std::size(kSides)> corners;
    std::vector<Vec2> rim;
    for (std::size_t i = 0; i < std::size(kSides); ++i) {
        const Side& side = kSides[i];
        const auto picture = static_cast<float>(_faces[i] - 1);
        // The picture has three columns and two rows: 5 pips are picture 4, in the middle of the
        // lower row, at {1.5, 1.5}.
        const Vec2 middle{std::fmod(picture, 3.0f) + 0.5f, std::floor(picture / 3) + 0.5f};
        for (std::size_t row = 0; row < kCount; ++row) {
            for (std::size_t column = 0; column < kCount; ++column) {
                constexpr float kFlat = 1 - kRound;
                const Vec2 spot{kLines[column], kLines[row]};
                // On the flat part spot and core are the same and the normal points straight out.
                // At 1 the core is 0.7, the normal leans 45 degrees, and the point comes to 0.7 +
                // 0.3 * 0.71 = 0.91 both outwards and sideways, just where the neighbouring side
                // ends.
                const Vec2 core{std::clamp(spot.x, -kFlat, kFlat), std::clamp(spot.y, -kFlat, kFlat)};
                const Vec2 beyond = spot - core;
                Vec3 normal = side.out * kRound + side.right * beyond.x + side.down * beyond.y;
                normal = normal * (1 / std::sqrt(Dot(normal, normal)));
                const Vec3 inner = side.out * kFlat + side.right * core.x + side.down * core.y;
                corners[i][row][column] = {
                    Project(turned(inner + normal * kRound)) * (_builtWidth / 2),
                    (middle + spot * 0.495f) * Vec2{1 / 3.0f, 1 / 2.0f},
                    Lit(turned(normal))};
                rim.push_back(Project(turned(inner + normal * (kRound + kOutline))) * (_builtWidth / 2));
            }
        }
    }
    // The outline goes in before the sides, which then cover all of it but the border.
    AddOutline(FindRim(std::move(rim)));
    for (const auto& side : corners) {
        for (std::size_t row = 0; row + 1 < kCount; ++row) {
            for (std::size_t column = 0; column + 1 < kCount; ++column) {
                const Corner* quad[] = {
                    &side[row][column],
                    &side[row][column + 1],
                    &side[row + 1][column + 1],
                    &side[row + 1][column]};
                // The sign tells which way round the corners run on the screen. As the die is
                // convex, the quads that remain don't cover one another and need no sorting.
                if (Cross(quad[2]->place - quad[0]->place, quad[3]->place - quad[1]->place) >= 0)
                    continue; // it faces away
                for (const Corner* corner : quad)
                    AddPoint(corner->place, corner->color, corner->uv);
            }
        }
    }
}

// In ink, and fading at its edge, which would be jagged without that.
void DiceCube::AddOutline(const std::vector<Vec2>& rim) {
    constexpr Color kClear{kInk.r, kInk.g, kInk.b, 0};
    constexpr Vec2 kWhite{0.01f, 0.01f}; // in the picture, beside the pips
    // At a width of 100 this is 1.05, so a rim point 50 from the middle moves out by 2.5, half of
    // kFade.
    const float outside = 1 + kFade / _builtWidth;
    for (std::size_t i = 0; i < rim.size(); ++i) {
        const Vec2 from = rim[i], to = rim[(i + 1) % rim.size()];
        // Four points make a quad. The first is a triangle from the middle, which is named twice;
        // the second is the strip that fades.
        AddPoint({}, kInk, kWhite);
        AddPoint(from, kInk, kWhite);
        AddPoint(to, kInk, kWhite);
        AddPoint({}, kInk, kWhite);
        AddPoint(from, kInk, kWhite);
        AddPoint(from * outside, kClear, kWhite);
        AddPoint(to * outside, kClear, kWhite);
        AddPoint(to, kInk, kWhite);
    }
}

// The three lists run in parallel and must grow together.
void DiceCube::AddPoint(Vec2 place, Color color, Vec2 uv) {
    points.push_back(place);
    colors.push_back(color);
    uvs.push_back(uv);
}

void DiceCube::Check(std::vector<std::string>& problems) {
    Mesh::Check(problems);
    constexpr int kPips[] = {1, 2, 3, 4, 5, 6};
    // Build takes the picture from the number and Show looks the number up, so each must be there
    // once.
    if (!std::ranges::is_permutation(_faces, kPips))
        problems.emplace_back("its faces are not one to six");
}
