#include "ui/pictures/TextureLoader.h"

#include "engine/core/Log.h"
#include "engine/core/World.h"
#include "engine/view/Image.h"
#include "framework/SimpleSingleton.h"

#include <map>
#include <stdexcept>

using namespace engine;

COMPONENT_TYPE(TextureLoader, FIELD(m_RGBBytesFile), FIELD(m_AlphaBytesFile))

namespace {

struct TextureCache : SimpleSingleton<TextureCache> {
    std::map<std::string, int> usageCounts; // by the name of the picture
};

Picture Read(const std::string& file) {
    const std::optional<std::string> data = World::Current().content.Read(file);
    if (!data)
        throw std::runtime_error(file + ": there is no such file");
    return ReadPicture(*data);
}

// Throws std::runtime_error.
Picture Combine(const std::string& rgbFile, const std::string& alphaFile) {
    Picture picture = Read(rgbFile);
    if (alphaFile.empty())
        return picture;
    const Picture mask = Read(alphaFile);
    if (mask.width != picture.width || mask.height != picture.height)
        throw std::runtime_error(alphaFile + " has another size than " + rgbFile);
    for (std::size_t i = 0; i < picture.pixels.size(); ++i)
        picture.pixels[i].a = mask.pixels[i].r;
    return picture;
}

} // namespace

void TextureLoader::OnCreate() {
    Image* image = GetNode().Get<Image>();
    if (!image || m_RGBBytesFile.empty())
        return;
    _loadedTexture = LoadTexture(m_RGBBytesFile, m_AlphaBytesFile);
    if (!_loadedTexture.empty())
        image->sprite = _loadedTexture;
}

void TextureLoader::OnDestroy() {
    FreeTexture(_loadedTexture);
}

void TextureLoader::Check(std::vector<std::string>& problems) {
    if (!GetNode().Get<Image>())
        problems.emplace_back("no image to show the picture");
    try {
        Combine(m_RGBBytesFile, m_AlphaBytesFile);
    } catch (const std::runtime_error& error) {
        problems.emplace_back(error.what());
    }
}

std::string TextureLoader::LoadTexture(const std::string& rgbFile, const std::string& alphaFile) {
    const std::string texture = alphaFile.empty() ? rgbFile : rgbFile + "/" + alphaFile;
    auto& usageCounts = TextureCache::Instance().usageCounts;
    if (!usageCounts.contains(texture)) {
        try {
            World::Current().atlas.Add(texture, Combine(rgbFile, alphaFile));
        } catch (const std::runtime_error& error) {
            LogWarning(error.what());
            return "";
        }
    }
    ++usageCounts[texture];
    return texture;
}

void TextureLoader::FreeTexture(const std::string& texture) {
    auto& usageCounts = TextureCache::Instance().usageCounts;
    const auto used = usageCounts.find(texture);
    if (used == usageCounts.end() || --used->second > 0)
        return;
    usageCounts.erase(used);
    World::Current().atlas.Remove(texture);
}
