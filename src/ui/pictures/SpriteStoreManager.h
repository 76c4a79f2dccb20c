#pragma once
#include "engine/view/Atlas.h"
#include "framework/Callback.h"
#include "framework/Singleton.h"

#include <map>
#include <string>

// Pictures by key: of friends, cards and tournaments, which are downloaded once and then kept on disk, and of
// what is built in. What it answers with is the name of the picture in the atlas, empty if there is none:
//
//   const std::string icon = SpriteStoreManager::Instance().GetSpriteInResources("Images/Reward/Credits");
//   if (!icon.empty()) _icon->sprite = icon;
class SpriteStoreManager : public Singleton<SpriteStoreManager> {
    COMPONENT(SpriteStoreManager, Singleton<SpriteStoreManager>)
public:
    void OnCreate() override;

    std::string GetSprite(const std::string& key);            // from memory or disk
    std::string GetSpriteInResources(const std::string& key); // the key is its path
    // A sheet is a folder of pictures.
    std::string GetMultiSpriteInResources(const std::string& sheet, const std::string& name);

    // Calls back at once if the picture is there. If the download fails, the next one who asks tries again.
    void DownloadSprite(const std::string& key, const std::string& url, Callback<> callback = {});
    void DownloadSprite(
        const std::string& key,
        const std::string& url,
        Callback<const std::string&> callback,
        Callback<> onFailed = {});
    void SetSprite(const std::string& key, const engine::Picture& sprite); // in memory and on disk

    // From memory; what is still on screen stays there until the next time.
    void Purge();

    static std::string GetDir();
    static std::string GetPath(const std::string& key);

private:
    template <class Event>
    void OnEnterScene(const Event&) {
        Purge();
    }
    std::string LoadSprite(const std::string& key);
    void SaveSprite(const std::string& key, const engine::Picture& sprite) const;
    std::string Keep(const std::string& key, const engine::Picture& sprite);

    std::map<std::string, engine::SpriteHandle> _spriteDict; // by key
};
