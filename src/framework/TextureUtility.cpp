/*
 * Saves, loads and resizes pictures. Runtime errors while saving or decoding end in a warning in
 * the log; a failed load gives nothing, a failed save tells its caller nothing. Resizing goes
 * through the pixels of the new picture: FindShares names the old columns and rows that each one
 * draws on, with weights, and the colour is the weighted sum over their pairs.
 */
#include "framework/TextureUtility.h"

#include "engine/core/Files.h"
#include "engine/core/Log.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <stdexcept>

using namespace engine;

namespace {

// In the default rounding mode halves go to the even neighbour: 2.5 becomes 2 and 3.5 becomes 4.
int RoundToEven(float value) {
    return static_cast<int>(std::nearbyint(value));
}

// What a new row or column takes from an old one.
struct Share {
    int index;
    float part;
};

// The parts returned add up to 1, apart from float rounding, so brightness is kept. Going from 2
// to 4 the step is 0.5, and index 1 lies at 0.5: Biliner takes half of 0 and half of 1.
std::vector<Share> FindShares(ImageFilterMode filterMode, int index, int newSize, int size) {
    const float step = static_cast<float>(size) / static_cast<float>(newSize);
    const float place = static_cast<float>(index) * step;
    const int last = size - 1, before = static_cast<int>(place);
    switch (filterMode) {
    case ImageFilterMode::Nearest:
        // Rounding can pass the end: from 2 to 4, index 3 lies at 1.5 and rounds to 2, which is
        // held at 1.
        return {{std::min(RoundToEven(place), last), 1}};
    case ImageFilterMode::Biliner: {
        const float part = place - static_cast<float>(before);
        return {{before, 1 - part}, {std::min(before + 1, last), part}};
    }
    case ImageFilterMode::Average:
        break;
    }
    // A window one step wide around the place, cut off at the edges. From 4 to 2, index 1 lies at
    // 2 and takes 1 and 2, half each; index 0 would begin at -1 and takes only 0.
    const int first = std::max(static_cast<int>(std::floor(place - step / 2)), 0);
    const int end = std::min(static_cast<int>(std::ceil(place + step / 2)), size);
    std::vector<Share> result;
    for (int i = first; i < end; ++i)
        result.push_back({i, 1 / static_cast<float>(end - first)});
    return result;
}

} // namespace

void TextureUtility::SaveTexture(const std::string& filePath, const Picture& texture) {
    try {
        SavePicture(filePath, texture);
    } catch (const std::runtime_error& error) {
        LogWarning("a picture is not saved: ", error.what());
    }
}

std::optional<Picture> TextureUtility::LoadTexture(const std::string& filePath) {
    const std::optional<std::string> data = ReadFile(filePath);
    if (!data)
        return std::nullopt;
    try {
        return ReadPicture(*data);
    } catch (const std::runtime_error& error) {
        LogWarning(filePath, ": ", error.what());
        return std::nullopt;
    }
}

Picture TextureUtility::ResizeTexture(const Picture& texture, ImageFilterMode filterMode, float scale) {
    const auto resize = [scale](int size) { return RoundToEven(static_cast<float>(size) * scale); };
    Picture result(resize(texture.width), resize(texture.height));
    for (int y = 0; y < result.height; ++y) {
        // The same for the whole row, so found once outside the inner loop.
        const std::vector<Share> rows = FindShares(filterMode, y, result.height, texture.height);
        for (int x = 0; x < result.width; ++x) {
            std::array<float, 4> sum{};
            for (const Share& column : FindShares(filterMode, x, result.width, texture.width)) {
                for (const Share& row : rows) {
                    const Color from = texture.At(column.index, row.index);
                    const float part = column.part * row.part;
                    sum[0] += part * from.r;
                    sum[1] += part * from.g;
                    sum[2] += part * from.b;
                    sum[3] += part * from.a;
                }
            }
            // Rounded, since a plain cast would cut a sum such as 254.99 down to 254.
            const auto round = [](float value) { return static_cast<std::uint8_t>(std::lround(value)); };
            result.At(x, y) = {round(sum[0]), round(sum[1]), round(sum[2]), round(sum[3])};
        }
    }
    return result;
}
