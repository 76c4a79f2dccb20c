#pragma once
#include "engine/core/Event.h"
#include "engine/core/Step.h"
#include "engine/core/World.h"
#include "framework/SimpleSingleton.h"

#include <map>
#include <memory>
#include <set>
#include <string>

namespace engine {
class Bundle;
}

// The content of events and offers, which players download while they play. Each has a bundle, and so has the
// schedule of the events. They lie in the player's data folder:
//
//   ActivityAsset/new_activitysetting
//   ActivityAsset/charge1
//
// With the schedule comes a list of what the server has now. What an earlier run has stored in another state
// is downloaded anew before it counts; the old one does if the newest can't be had.
class ActivityAssetManager : public SimpleSingleton<ActivityAssetManager> {
public:
    static constexpr const char* SettingFileName = "new_activitysetting"; // the schedule
    static constexpr const char* kListFileName = "EventBundles.txt";      // in it: names, each with a SHA-256

    void DownloadSetting(); // the schedule, once at the start of the game
    bool IsSettingDownloaded() const { return _isSettingDownloaded; } // or could not be
    engine::Event<> DownloadSettingComplete;

    // Once in a run; again if it fails. With force it replaces what is there, even if the game uses it
    // already; without, that stays until the next run. Nothing happens without a network. What the game
    // cannot use is refused as a whole and counts as failed, but is not downloaded again in this run.
    void StartDownloadAssetsBundle(const std::string& name, bool force = false);
    engine::Event<const std::string&> DownloadAssetComplete, DownloadAssetFailed;

    // Whatever is on its way comes too late for this run, if an older state of it is there.
    void UseWhatIsStored();

    bool IsRefused(const std::string& name) const { return _refused.contains(name); }

    bool IsAssetsBundleDownloaded(const std::string& name) const; // a damaged one counts as missing
    // From now on the whole game finds its files, as by AssetManager::LoadExcelAsset. Null if it is missing,
    // the game cannot use it, or a newer one can still be had.
    std::shared_ptr<const engine::Bundle> LoadActivityAssetBundle(const std::string& name);
    // A table or text of this very bundle, whatever others have under the same name, such as
    // "ActivitiesSetting_ZvsCard" in any letters. Null if it has none.
    template <class T>
    std::shared_ptr<const T>
    LoadAssetFromAssetBundle(const std::string& bundleName, const std::string& assetName) {
        const auto [path, text] = FindAsset(bundleName, assetName + T::kExtension);
        return path.empty() ? nullptr : T::Parse(path, text, engine::World::Current().content);
    }

    static std::string GetActivityAssetFilePath(const std::string& name);

private:
    engine::Step Download(std::string name, double timeLimit, bool force);
    std::string Store(const std::string& name, const std::string& bundle, bool force); // what is wrong
    void FindOutdated();
    std::pair<std::string, std::string> FindAsset(const std::string& bundle, const std::string& file);

    bool _isSettingDownloaded = false;
    std::set<std::string> _requested; // in this run, without those that failed
    std::set<std::string> _refused;
    std::set<std::string> _outdated; // stored in an older state, and the newest may still come
    std::map<std::string, std::shared_ptr<const engine::Bundle>> _assetBundleDic; // null: not to be used
    engine::StepHost _steps;
};

// The same for offers, missions and the machines of the lobby.
using RemoteAssetManager = ActivityAssetManager;
