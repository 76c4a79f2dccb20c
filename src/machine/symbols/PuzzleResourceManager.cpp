/*
 * Makes two blurred sprites for each symbol that has an image file and keeps them in the world's
 * atlas until the object is destroyed. The constructor halves each picture, blurs it up and down
 * at two strengths and notes the sprites under the symbol's name. Colors stay multiplied by their
 * alpha until the blur is done, so that transparent pixels add no color to the edges.
 */
#include "machine/symbols/PuzzleResourceManager.h"

#include "core/spin/MachineConfig.h"
#include "engine/core/World.h"
#include "engine/view/Atlas.h"

#include <algorithm>

using namespace engine;

namespace {

constexpr const char* kSymbolImageDir = "Images/Symbols/";
constexpr float kNormalBlurFactor = 1, kHypeBlurFactor = 1.5f; // unless the machine says otherwise
constexpr int kReach = 8; // a pixel spreads over an eighth of the height, to both sides and at strength 1

// Each pixel becomes the mean of those above and below it.
Picture BlurColumns(const Picture& source, int reach) {
    Picture result(source.width, source.height);
    // The window of 2 * reach + 1 rows slides down, so the work per pixel does not grow with
    // reach. Rows outside count as zero but still divide: with a reach of 2, row 0 is the sum of
    // rows 0 to 2 over 5.
    const auto divisor = static_cast<unsigned>(2 * reach + 1);
    for (int x = 0; x < source.width; ++x) {
        unsigned r = 0, g = 0, b = 0, a = 0;
        const auto add = [&](int y, unsigned sign) {
            if (y < 0 || y >= source.height)
                return;
            const Color& color = source.At(x, y);
            r += sign * color.r, g += sign * color.g, b += sign * color.b, a += sign * color.a;
        };
        for (int y = 0; y < reach; ++y)
            add(y, 1);
        for (int y = 0; y < source.height; ++y) {
            add(y + reach, 1);
            const auto mean = [&](unsigned sum) { return static_cast<std::uint8_t>(sum / divisor); };
            result.At(x, y) = {mean(r), mean(g), mean(b), mean(a)};
            // Adding a row times -1u subtracts it, because unsigned numbers wrap around.
            add(y - reach, -1u);
        }
    }
    return result;
}

// Twice as high as the symbol, so that nothing is cut.
Picture CreateBlurTexture(const Picture& symbol, float strength) {
    Picture result(symbol.width, 2 * symbol.height);
    const int margin = symbol.height / 2;
    std::ranges::copy(symbol.pixels, result.pixels.begin() + std::ptrdiff_t(margin) * symbol.width);
    // A height of 80 at strength 1 gives a reach of 10; two passes spread a pixel by 20 rows,
    // within the margin of 40. Strengths above 2 would outgrow the margin.
    const int reach = static_cast<int>(strength * static_cast<float>(symbol.height) / kReach);
    return BlurColumns(BlurColumns(result, reach), reach);
}

Color Divided(Color color) { // the opposite of Premultiplied
    // A 64 under an alpha of 128 becomes 64 * 255 / 128 = 127. An alpha of 0 divides by 1 instead.
    const auto part = [&](int value) {
        return static_cast<std::uint8_t>(std::min(255, value * 255 / std::max<int>(color.a, 1)));
    };
    return {part(color.r), part(color.g), part(color.b), color.a};
}

} // namespace

PuzzleResourceManager::PuzzleResourceManager(const MachineConfig& config) {
    const BasicConfig& basic = config.BasicConfig;
    // Both maps stay empty then, and symbols fall back to the pictures whose names end in _Blur.
    if (basic.UserBlurImage)
        return;
    World& world = World::Current();
    const float normal = basic.NormalBlurFactor > 0 ? basic.NormalBlurFactor : kNormalBlurFactor;
    const float hype = basic.HypeBlurFactor > 0 ? basic.HypeBlurFactor : kHypeBlurFactor;
    for (int i = 0; i < config.SymbolConfig.Count(); ++i) {
        const SymbolData& symbol = config.SymbolConfig.GetSymbolData(i);
        const std::optional<std::string> file =
            world.content.Read(kSymbolImageDir + symbol.artAsset + ".png");
        if (!file)
            continue; // blanks have none
        Picture picture = ReadPicture(*file);
        Premultiply(picture);
        picture = ResizedPremultiplied(picture, picture.width / 2, picture.height / 2);
        const auto add = [&](auto& sprites, const char* folder, float strength) {
            Picture blurred = CreateBlurTexture(picture, strength);
            std::ranges::transform(blurred.pixels, blurred.pixels.begin(), Divided);
            world.atlas.Add(folder + symbol.artAsset, std::move(blurred));
            sprites[symbol.name] = folder + symbol.artAsset;
        };
        add(_symbolBlurSpriteDict, "Blur/", normal);
        add(_symbolHypeBlurSpriteDict, "HypeBlur/", hype);
    }
}

// The atlas belongs to the world and outlasts this object, so the sprites must be taken out by
// name.
PuzzleResourceManager::~PuzzleResourceManager() {
    for (const auto* sprites : {&_symbolBlurSpriteDict, &_symbolHypeBlurSpriteDict}) {
        for (const auto& [name, sprite] : *sprites)
            World::Current().atlas.Remove(sprite);
    }
}
