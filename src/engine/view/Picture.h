#pragma once
#include "engine/core/Geometry.h"

#include <string>
#include <vector>

namespace engine {

// Pixels in memory: a decoded file, a captured screen, or what code draws.
struct Picture {
    int width = 0, height = 0;
    std::vector<Color> pixels; // rows from the top; colours are not multiplied by their alpha

    Picture() = default;
    Picture(int width, int height, Color fill = {0, 0, 0, 0})
        : width(width), height(height), pixels(std::size_t(width) * height, fill) {}
    Color& At(int x, int y) { return pixels[std::size_t(y) * width + x]; }
    const Color& At(int x, int y) const { return pixels[std::size_t(y) * width + x]; }
};

Picture ReadPicture(const std::string& data); // a PNG or JPEG file; throws std::runtime_error
std::string ToPng(const Picture& picture);
void SavePicture(const std::string& file, const Picture& picture); // as PNG; throws std::runtime_error

// Multiplied colours blend and scale without dark edges; the atlas keeps its pages so.
Color Premultiplied(Color color);
void Premultiply(Picture& picture);
// Thin lines survive shrinking: each new pixel is the mean of what it covers.
Picture ResizedPremultiplied(const Picture& picture, int width, int height);

} // namespace engine
