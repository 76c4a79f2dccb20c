#include "demo/Art.h"

#include "engine/core/World.h"

#include <algorithm>
#include <cmath>
#include <string>

using namespace engine;

namespace {

// How much of a pixel lies inside a shape, from its distance to the edge.
std::uint8_t Coverage(float distance) {
    return static_cast<std::uint8_t>(std::clamp(0.5f - distance, 0.0f, 1.0f) * 255);
}

Picture RoundedBox(int size, float radius, Color top, Color bottom) {
    Picture picture(size, size);
    const float half = size / 2.0f;
    for (int y = 0; y < size; ++y) {
        const float share = float(y) / size;
        const auto mix = [&](std::uint8_t a, std::uint8_t b) {
            return static_cast<std::uint8_t>(a + (b - a) * share);
        };
        for (int x = 0; x < size; ++x) {
            const float dx = std::max(std::abs(x + 0.5f - half) - (half - radius), 0.0f);
            const float dy = std::max(std::abs(y + 0.5f - half) - (half - radius), 0.0f);
            picture.At(x, y) = {
                mix(top.r, bottom.r),
                mix(top.g, bottom.g),
                mix(top.b, bottom.b),
                Coverage(std::hypot(dx, dy) - radius)};
        }
    }
    return picture;
}

Picture Star(int size, int points, Color color) {
    Picture picture(size, size);
    const float half = size / 2.0f;
    for (int y = 0; y < size; ++y) {
        for (int x = 0; x < size; ++x) {
            const float dx = x + 0.5f - half, dy = y + 0.5f - half;
            const float edge = half * (0.72f + 0.24f * std::cos(points * std::atan2(dx, -dy)));
            const float distance = std::hypot(dx, dy);
            const float light = 1.15f - 0.5f * distance / half;
            const auto lit = [&](std::uint8_t c) {
                return static_cast<std::uint8_t>(std::min(c * light, 255.0f));
            };
            picture.At(x, y) = {lit(color.r), lit(color.g), lit(color.b), Coverage(distance - edge)};
        }
    }
    return picture;
}

} // namespace

void MakeArt() {
    Atlas& atlas = World::Current().atlas;
    const Edges border{24, 24, 24, 24};
    atlas.Add("panel", RoundedBox(64, 20, {92, 64, 150, 255}, {44, 28, 84, 255}), border);
    atlas.Add("button", RoundedBox(64, 20, {255, 196, 64, 255}, {214, 96, 16, 255}), border);
    const Color colors[] = {
        {235, 70, 70, 255},
        {70, 190, 90, 255},
        {70, 130, 240, 255},
        {250, 200, 60, 255},
        {200, 90, 220, 255}};
    for (int i = 0; i < 5; ++i)
        atlas.Add("symbol" + std::to_string(i), Star(160, i + 3, colors[i]));
}
