#include "engine/view/Picture.h"

#include <SDL_image.h>

#include <algorithm>
#include <array>
#include <cmath>
#include <memory>
#include <stdexcept>

namespace engine {
namespace {

constexpr int kLargest = 8190; // pixels a side; the atlas adds two, and not every graphics card takes more

using Surface = std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)>;

Surface View(Picture& picture) {
    return {
        SDL_CreateRGBSurfaceWithFormatFrom(
            picture.pixels.data(),
            picture.width,
            picture.height,
            32,
            picture.width * 4,
            SDL_PIXELFORMAT_RGBA32),
        SDL_FreeSurface};
}

// What one new pixel takes from a row or column of old ones.
struct Cover {
    int first;
    std::vector<float> shares;
};

std::vector<Cover> Covers(int from, int to) {
    std::vector<Cover> result(to);
    const float step = static_cast<float>(from) / static_cast<float>(to);
    for (int i = 0; i < to; ++i) {
        Cover& cover = result[i];
        if (step < 1) { // enlarged: between the two nearest
            const float at = std::clamp((i + 0.5f) * step - 0.5f, 0.0f, from - 1.0f);
            cover.first = std::min(static_cast<int>(at), std::max(from - 2, 0));
            const float second = at - static_cast<float>(cover.first);
            cover.shares = {1 - second};
            if (from > 1)
                cover.shares.push_back(second);
            continue;
        }
        const float begin = i * step, end = begin + step;
        cover.first = static_cast<int>(begin);
        for (int at = cover.first; at < from && at < end; ++at)
            cover.shares.push_back((std::min(end, at + 1.0f) - std::max<float>(begin, at)) / step);
    }
    return result;
}

} // namespace

Picture ReadPicture(const std::string& data) {
    // Here rather than by the first load, which may run on several threads.
    static const int formats = IMG_Init(IMG_INIT_PNG | IMG_INIT_JPG);
    static_cast<void>(formats);
    const std::unique_ptr<SDL_RWops, decltype(&SDL_RWclose)> stream(
        SDL_RWFromConstMem(data.data(), static_cast<int>(data.size())), SDL_RWclose);
    // The library knows many more kinds, some of which have pictures without pixels.
    if (!IMG_isPNG(stream.get()) && !IMG_isJPG(stream.get()))
        throw std::runtime_error("neither a PNG nor a JPEG file");
    const Surface loaded(IMG_Load_RW(stream.get(), 0), SDL_FreeSurface);
    if (!loaded)
        throw std::runtime_error(IMG_GetError());
    if (std::max(loaded->w, loaded->h) > kLargest)
        throw std::runtime_error("too large to be shown");
    Picture picture(loaded->w, loaded->h);
    SDL_SetSurfaceBlendMode(loaded.get(), SDL_BLENDMODE_NONE);
    SDL_BlitSurface(loaded.get(), nullptr, View(picture).get(), nullptr);
    return picture;
}

std::string ToPng(const Picture& picture) {
    Picture copy = picture; // SDL wants pixels it could write to
    // More than noise takes, which can't be packed.
    std::string png(1024 + picture.pixels.size() * 5, '\0');
    const std::unique_ptr<SDL_RWops, decltype(&SDL_RWclose)> stream(
        SDL_RWFromMem(png.data(), static_cast<int>(png.size())), SDL_RWclose);
    if (IMG_SavePNG_RW(View(copy).get(), stream.get(), 0) != 0)
        throw std::runtime_error(IMG_GetError());
    png.resize(static_cast<std::size_t>(SDL_RWtell(stream.get())));
    return png;
}

void SavePicture(const std::string& file, const Picture& picture) {
    Picture copy = picture; // SDL wants pixels it could write to
    SDL_RWops* stream = SDL_RWFromFile(file.c_str(), "wb");
    const bool isEncoded = stream && IMG_SavePNG_RW(View(copy).get(), stream, 0) == 0;
    // Only closing it tells of a full disk.
    if (!stream || SDL_RWclose(stream) != 0 || !isEncoded)
        throw std::runtime_error(file + ": " + IMG_GetError());
}

Color Premultiplied(Color color) {
    if (color.a == 255)
        return color;
    const auto multiply = [&](std::uint8_t part) {
        return static_cast<std::uint8_t>((part * color.a + 127) / 255);
    };
    return {multiply(color.r), multiply(color.g), multiply(color.b), color.a};
}

void Premultiply(Picture& picture) {
    for (Color& color : picture.pixels)
        color = Premultiplied(color);
}

Picture ResizedPremultiplied(const Picture& picture, int width, int height) {
    const std::vector<Cover> columns = Covers(picture.width, width), rows = Covers(picture.height, height);
    Picture result(width, height);
    for (int y = 0; y < height; ++y) {
        for (int x = 0; x < width; ++x) {
            std::array<float, 4> sum{};
            for (std::size_t j = 0; j < rows[y].shares.size(); ++j) {
                const Color* from = &picture.At(columns[x].first, rows[y].first + static_cast<int>(j));
                for (const float share : columns[x].shares) {
                    const float weight = share * rows[y].shares[j];
                    sum[0] += weight * from->r;
                    sum[1] += weight * from->g;
                    sum[2] += weight * from->b;
                    sum[3] += weight * from->a;
                    ++from;
                }
            }
            const auto round = [](float value) {
                return static_cast<std::uint8_t>(std::min(value + 0.5f, 255.0f));
            };
            result.At(x, y) = {round(sum[0]), round(sum[1]), round(sum[2]), round(sum[3])};
        }
    }
    return result;
}

} // namespace engine
