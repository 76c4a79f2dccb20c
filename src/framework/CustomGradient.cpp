/*
 * Colours the text and the mesh of its node anew in each late frame, from the bottom colour to the
 * top colour.
 */
#include "framework/CustomGradient.h"

#include "engine/core/Node.h"
#include "engine/view/Mesh.h"
#include "engine/view/Text.h"

#include <algorithm>

using namespace engine;

COMPONENT_TYPE(CustomGradient, FIELD(_topColor), FIELD(_bottomColor))

namespace {

Color Mix(Color bottom, Color top, float share) {
    const auto mix = [share](int from, int to) {
        // A share of 0.25 takes a channel from 100 to 125 on its way to 200, or from 200 to 175 on
        // its way to 100.
        return static_cast<std::uint8_t>(static_cast<float>(from) + static_cast<float>(to - from) * share);
    };
    return {mix(bottom.r, top.r), mix(bottom.g, top.g), mix(bottom.b, top.b), mix(bottom.a, top.a)};
}

} // namespace

void CustomGradient::OnLateFrame() {
    if (Text* text = GetNode().Get<Text>()) {
        text->color = {};
        text->gradient = Gradient({{0, _topColor}, {1, _bottomColor}});
    }
    Mesh* mesh = GetNode().Get<Mesh>();
    // The search for the lowest and highest point needs at least one point.
    if (!mesh || mesh->points.empty())
        return;
    const auto [lowest, highest] = std::ranges::minmax(mesh->points, {}, &Vec2::y);
    const float height = highest.y - lowest.y;
    // Rebuilt in the order of the points, one colour for each.
    mesh->colors.clear();
    // A mesh without height takes the bottom colour, which avoids a division by zero.
    for (const Vec2 point : mesh->points)
        mesh->colors.push_back(Mix(_bottomColor, _topColor, height > 0 ? (point.y - lowest.y) / height : 0));
}

void CustomGradient::Check(std::vector<std::string>& problems) {
    if (!GetNode().Get<Text>() && !GetNode().Get<Mesh>())
        problems.emplace_back("its node has neither a text nor a mesh");
}
