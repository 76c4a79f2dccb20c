/*
 * Builds a wheel out of coloured sectors with a value on each, then turns it to a chosen cell and
 * makes that cell flash. SetCells draws and keeps a copy of the cells; TurnTo needs that copy,
 * both for the angle to turn to and for the sector that shines. All angles are measured from the
 * middle of cell 0.
 */
#include "ui/widgets/PrizeWheel.h"

#include "engine/animation/Tween.h"
#include "engine/core/Node.h"
#include "engine/view/Mesh.h"
#include "engine/view/Text.h"
#include "framework/UIUtility.h"
#include "ui/audio/AudioManager.h"
#include "utility/StringUtility.h"

#include <cmath>
#include <numbers>

using namespace engine;

COMPONENT_TYPE(PrizeWheel, FIELD(_cells), FIELD(_shine), FIELD(_valueTemplate))

namespace {

constexpr float kHub = 60, kRim = 372, kValues = 236; // distances from the centre
constexpr float kShineTime = 1.6f;                    // seconds

// Light in the middle, deep at the rim.
constexpr Color kTones[][2] = {
    {{0xFF, 0x9C, 0x8A}, {0xC4, 0x14, 0x3A}},
    {{0xFF, 0xE0, 0x8A}, {0xF0, 0x7A, 0x10}},
    {{0xC4, 0xFF, 0x8A}, {0x14, 0x96, 0x42}},
    {{0xA4, 0xEC, 0xFF}, {0x1A, 0x5C, 0xE0}},
    {{0xF0, 0xB4, 0xFF}, {0x74, 0x24, 0xD8}},
};
constexpr Color kGold[] = {{0xFF, 0xFF, 0xF0}, {0xFF, 0xD2, 0x1E}}; // of the best prize

Vec2 At(float distance, float angle) { // degrees from the top, against the clock
    // Cosine and sine start at the right, so 90 degrees are added: angle 0 gives (0, distance) and
    // angle 90 gives (-distance, 0).
    const float radians = (angle + 90) * std::numbers::pi_v<float> / 180;
    return {distance * std::cos(radians), distance * std::sin(radians)};
}

void AddSector(Mesh& mesh, float first, float angle, Color inner, Color outer) {
    constexpr float kStep = 6; // degrees that still look round
    for (float done = 0; done < angle; done += kStep) {
        // The last piece is cut to fit: 45 degrees become seven pieces of 6 and one of 3.
        const float from = first + done, to = first + std::min(done + kStep, angle);
        mesh.points.insert(mesh.points.end(), {At(kHub, from), At(kRim, from), At(kRim, to), At(kHub, to)});
        // In the same order as the points above: hub, rim, rim, hub.
        mesh.colors.insert(mesh.colors.end(), {inner, outer, outer, inner});
    }
}

// Degrees from the pointer to the middle of a cell.
float MiddleOf(std::span<const PrizeWheel::Cell> cells, int cell) {
    // Half of cell 0 lies before the pointer, so the sum of the earlier cells is corrected by half
    // the difference. For angles of 60, 30 and 90, cell 2 has its middle at (90 - 60) / 2 + 60 +
    // 30 = 105.
    float angle = (cells[static_cast<std::size_t>(cell)].Angle - cells[0].Angle) / 2;
    for (const PrizeWheel::Cell& before : cells.first(static_cast<std::size_t>(cell)))
        angle += before.Angle;
    return angle;
}

} // namespace

void PrizeWheel::SetCells(std::span<const Cell> cells) {
    // TurnTo runs later, when the caller's cells may be gone.
    _drawn.assign(cells.begin(), cells.end());
    // Without cells this is the end iterator, but then the loop that reads it does not run.
    const auto best = std::ranges::max_element(cells, {}, &Cell::Credits);
    for (std::size_t i = 0; i < cells.size(); ++i) {
        const float middle = MiddleOf(cells, static_cast<int>(i)), angle = cells[i].Angle;
        // Every cell that ties with the highest credits is gold; the others take the tones in turn
        // by their index.
        const auto& tone = cells[i].Credits == best->Credits ? kGold : kTones[i % std::size(kTones)];
        AddSector(*_cells, middle - angle / 2, angle, tone[0], tone[1]);

        Node* value = UIUtility::CreateObj(_valueTemplate, &GetNode());
        const Vec2 place = At(kValues, middle);
        value->SetPosition({place.x, place.y, 0});
        value->SetRotation({0, 0, middle + 90}); // reads towards the rim
        value->GetBelow<Text>()->text =
            StringUtility::FormatNumberToKMB(static_cast<std::uint64_t>(cells[i].Credits));
    }
}

Step PrizeWheel::TurnTo(int cell) {
    AudioManager::PlaySound(AudioType::WheelTick);
    // The flash and its sound wait until the turn is over, and the whole step ends with the flash.
    co_await ControllerAnimation(MiddleOf(_drawn, cell));
    AudioManager::PlaySound(AudioType::WheelSpin);
    co_await Shine(cell);
}

Step PrizeWheel::Shine(int cell) {
    const float angle = _drawn[static_cast<std::size_t>(cell)].Angle;
    AddSector(*_shine, MiddleOf(_drawn, cell) - angle / 2, angle, {255, 255, 255}, {255, 255, 255});
    // The tween holds its own reference to the mesh and does not use the wheel itself.
    return Tween(kShineTime, Ease::Linear, [shine = _shine](float share) {
        // 6 pi are three full waves: the alpha rises from 0 to 0.7 and falls back three times, so
        // the light is gone at the end.
        shine->GetNode().alpha = 0.35f - 0.35f * std::cos(share * 6 * std::numbers::pi_v<float>);
    });
}
