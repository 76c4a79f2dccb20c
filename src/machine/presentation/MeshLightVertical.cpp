#include "machine/presentation/MeshLightVertical.h"

#include "engine/core/Node.h"
#include "engine/core/World.h"
#include "utility/RandomUtility.h"

#include <algorithm>
#include <cmath>

using namespace engine;

COMPONENT_TYPE(MeshLightVertical, FIELD(_strips), FIELD(_stripWidth))

namespace {

constexpr int kColumns = 3;
constexpr float kPeriod = 0.2f, kFreeSpinPeriod = 1; // seconds for each change

} // namespace

void MeshLightVertical::AddLamps() {
    for (const float strip : _strips)
        AddRows({strip, 0}, {_stripWidth, GetNode().LocalRect().Size().y}, kColumns);
}

int MeshLightVertical::RowCount() const {
    return LampCount() / kColumns / static_cast<int>(_strips.size());
}

std::vector<int> MeshLightVertical::GetStrips(const std::vector<int>& reels) const {
    std::vector<int> strips = reels;
    if (!reels.empty())
        strips.push_back(std::ranges::max(reels) + 1);
    std::erase_if(strips, [this](int strip) { return strip < 0 || strip >= std::ssize(_strips); });
    return strips;
}

// So many of its lamps, drawn by lot unless it is all of them.
void MeshLightVertical::SetRow(int strip, int row, Color color, int lamps) {
    const int first = (strip * RowCount() + row) * kColumns;
    const int begin =
        lamps < kColumns ? RandomUtility::RandomRangeWithoutRandomGenerator(0, kColumns - 1) : 0;
    for (int i = 0; i < lamps; ++i)
        SetColor(first + (begin + i) % kColumns, color);
}

void MeshLightVertical::ActSuperSymbolEffect(
    std::vector<int> reels, std::vector<Color> colors, int lampsInRow) {
    StopSteps();
    if (colors.empty())
        return;
    for (const int strip : GetStrips(reels)) {
        for (int row = 0; row < RowCount(); ++row)
            SetRow(strip, row, colors[std::min<std::size_t>(row, colors.size() - 1)], lampsInRow);
    }
}

void MeshLightVertical::ActFreeSpinStartEffect(int rounds, std::vector<Color> colors) {
    StopSteps();
    Start(LoopChangeVertMeshLightColor(GetStrips({0, 1, 2}), std::move(colors), 3, rounds, kFreeSpinPeriod));
}

void MeshLightVertical::ActHypeEffect(std::vector<int> reels, std::vector<Color> colors, int rounds) {
    StopSteps();
    const int length = static_cast<int>(colors.size());
    Start(LoopChangeVertMeshLightColor(GetStrips(reels), std::move(colors), length, rounds, kPeriod));
}

void MeshLightVertical::ActHighWinLightEffect(std::vector<int> reels, std::vector<Color> colors, int rounds) {
    StopSteps();
    Start(LoopRandomChangeVertMeshLightColor(GetStrips(reels), std::move(colors), rounds, kPeriod));
}

void MeshLightVertical::ActSpinEffect(Color color, float duration, float change) {
    StopSteps();
    Start(Flow(color, duration, change));
}

// So many colours stand above each other, again and again. Each round they move on by one.
Step MeshLightVertical::LoopChangeVertMeshLightColor(
    std::vector<int> strips, std::vector<Color> colors, int length, int rounds, float period) {
    for (int round = 0; round < rounds && !colors.empty(); ++round) {
        for (const int strip : strips) {
            for (int row = 0; row < RowCount(); ++row)
                SetRow(strip, row, colors[(round + row % length) % colors.size()]);
        }
        co_await Seconds(period);
    }
}

Step MeshLightVertical::LoopRandomChangeVertMeshLightColor(
    std::vector<int> strips, std::vector<Color> colors, int rounds, float period) {
    for (int round = 0; round < rounds && !colors.empty(); ++round) {
        for (const int strip : strips) {
            for (int row = 0; row < RowCount(); ++row)
                SetRow(strip, row, RandomUtility::RandomIndexWithoutRandomGenerator(colors), 2);
        }
        co_await Seconds(period);
    }
}

// Each row is a tenth brighter than the one below it, until the next would be too bright.
Step MeshLightVertical::Flow(Color color, float duration, float change) {
    const Clock& clock = World::Current().clock;
    const double begin = clock.RealTime();
    for (float shift = 0; clock.RealTime() - begin < duration; shift += change) {
        for (int strip = 0; strip < std::ssize(_strips); ++strip) {
            for (int row = 0; row < RowCount(); ++row) {
                const float alpha = std::fmod(static_cast<float>(row) / 10 + shift, 1.0f);
                SetRow(strip, row, {color.r, color.g, color.b, static_cast<std::uint8_t>(255 * alpha)});
            }
        }
        co_await NextFrame();
    }
}
