/*
 * Keeps pictures by key in a dictionary, in the atlas and as files in the data folder. Callers get
 * names in the atlas, never the pictures, and an empty name means that there is none. GetSprite
 * looks in the dictionary and then on disk; DownloadSprite tries that first and uses the network
 * only if it finds nothing. Whatever comes in goes through Keep, which fills dictionary and atlas
 * together, and Purge clears both together.
 */
#include "ui/pictures/SpriteStoreManager.h"

#include "engine/core/Files.h"
#include "engine/core/World.h"
#include "events/SceneEvents.h"
#include "framework/TextureUtility.h"
#include "framework/TovrelEventManager.h"
#include "net/NetWorkHelper.h"
#include "utility/EncryptUtility.h"

#include <filesystem>

using namespace engine;

COMPONENT_TYPE(SpriteStoreManager)

namespace {

constexpr const char* kSaveDir = "Sprite";
constexpr double kTimeOut = 10; // seconds

// No picture that comes with the game lies there.
std::string NameInAtlas(const std::string& key) {
    return std::string(kSaveDir) + "/" + key;
}

// Keys come from servers and may be anything, an address or "../..", for example.
std::string FileNameOf(const std::string& key) {
    constexpr std::size_t kLongest = 64;
    const bool isSafe = key.size() <= kLongest && std::ranges::all_of(key, [](char c) {
                            return ('0' <= c && c <= '9') || ('a' <= c && c <= 'z') ||
                                ('A' <= c && c <= 'Z') || c == '-' || c == '_';
                        });
    // Short plain keys name their file themselves. Dots, slashes and other characters, or more
    // than 64 of them, lead to a hash, so that the file stays in its folder and its name doesn't
    // grow too long.
    return isSafe ? key : EncryptUtility::GetMd5Text(key);
}

} // namespace

void SpriteStoreManager::OnCreate() {
    TovrelEventManager& events = TovrelEventManager::instance();
    events.AddListener(this, &SpriteStoreManager::OnEnterScene<EnterGameSceneEvent>);
    events.AddListener(this, &SpriteStoreManager::OnEnterScene<EnterMainMapSceneEvent>);
}

std::string SpriteStoreManager::GetSprite(const std::string& key) {
    if (key.empty())
        return "";
    return _spriteDict.contains(key) ? NameInAtlas(key) : LoadSprite(key);
}

std::string SpriteStoreManager::GetSpriteInResources(const std::string& key) {
    if (_spriteDict.contains(key))
        return NameInAtlas(key);
    // A picture of the game goes by its plain key, without the folder in front. The disk isn't
    // searched here.
    return !key.empty() && World::Current().atlas.Exists(key) ? key : "";
}

std::string SpriteStoreManager::GetMultiSpriteInResources(const std::string& sheet, const std::string& name) {
    return sheet.empty() || name.empty() ? "" : GetSpriteInResources(sheet + "/" + name);
}

void SpriteStoreManager::DownloadSprite(const std::string& key, const std::string& url, Callback<> callback) {
    // The other overload calls its callback without a test, so it gets this wrapper, which is
    // never empty itself.
    DownloadSprite(key, url, [callback = std::move(callback)](const std::string&) {
        if (callback)
            callback();
    });
}

void SpriteStoreManager::DownloadSprite(
    const std::string& key,
    const std::string& url,
    Callback<const std::string&> callback,
    Callback<> onFailed) {
    // Neither callback is called in this case.
    if (key.empty() || url.empty())
        return;
    // A picture that is already here calls back before this method returns, a download only later;
    // callers have to cope with both.
    if (!GetSprite(key).empty())
        return callback(key);
    const Callback<const Picture&, const std::string&> onPicture =
        [this, key, callback = std::move(callback)](const Picture& sprite, const std::string& file) {
            // Kept before the callback, which can then use the key at once. The file is written as
            // it was received, not encoded again.
            Keep(key, sprite);
            OverwriteFile(GetPath(key), file);
            callback(key);
        };
    Start(NetWorkHelper::GetDownloadingPicture(url, onPicture, std::move(onFailed), kTimeOut));
}

void SpriteStoreManager::SetSprite(const std::string& key, const Picture& sprite) {
    Keep(key, sprite);
    SaveSprite(key, sprite);
}

void SpriteStoreManager::Purge() {
    std::erase_if(_spriteDict, [](const auto& item) {
        const auto& [key, sprite] = item;
        // The dictionary and the atlas hold one reference each, so a count of 3 means that
        // something still uses the picture and it stays. The file on disk is left alone, and
        // GetSprite can load a purged picture from it again.
        constexpr long kOwnAndAtlas = 2;
        if (sprite.use_count() > kOwnAndAtlas)
            return false;
        World::Current().atlas.Remove(NameInAtlas(key));
        return true;
    });
}

std::string SpriteStoreManager::GetDir() {
    return World::Current().application.dataFolder + "/" + kSaveDir;
}

std::string SpriteStoreManager::GetPath(const std::string& key) {
    return GetDir() + "/" + FileNameOf(key) + ".png";
}

std::string SpriteStoreManager::LoadSprite(const std::string& key) {
    // A missing file isn't remembered: each further request for the key looks on disk again. A
    // picture that is found goes into the dictionary, and the next request needs no file.
    const std::optional<Picture> sprite = TextureUtility::LoadTexture(GetPath(key));
    return sprite ? Keep(key, *sprite) : "";
}

void SpriteStoreManager::SaveSprite(const std::string& key, const Picture& sprite) const {
    std::error_code failure; // then saving tells of it
    std::filesystem::create_directories(GetDir(), failure);
    TextureUtility::SaveTexture(GetPath(key), sprite);
}

std::string SpriteStoreManager::Keep(const std::string& key, const Picture& sprite) {
    const std::string name = NameInAtlas(key);
    // A new picture under a known key replaces the entry.
    _spriteDict[key] = World::Current().atlas.Add(name, sprite);
    return name;
}
