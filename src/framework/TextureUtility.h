#pragma once
#include "engine/view/Picture.h"

#include <optional>
#include <string>

enum class ImageFilterMode { Nearest, Biliner, Average };

namespace TextureUtility {

// As a PNG file, in place of one that is there.
void SaveTexture(const std::string& filePath, const engine::Picture& texture);
// A PNG or JPEG file; nothing if it is missing or faulty.
std::optional<engine::Picture> LoadTexture(const std::string& filePath);

engine::Picture ResizeTexture(const engine::Picture& texture, ImageFilterMode filterMode, float scale);

} // namespace TextureUtility
