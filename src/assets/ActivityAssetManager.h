#pragma once
#include "engine/core/Event.h"
#include "engine/core/Step.h"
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
class ActivityAssetManager : public SimpleSingleton<ActivityAssetManager> {
public:
    static constexpr const char* SettingFileName = "new_activitysetting"; // the schedule

    void DownloadSetting(); // the schedule, once at the start of the game
    bool IsSettingDownloaded() const { return _isSettingDownloaded; } // or could not be
    engine::Event<> DownloadSettingComplete;

    // Once in a run; again if it fails. With force it replaces what an earlier run has stored. Nothing
    // happens without a network.
    void StartDownloadAssetsBundle(const std::string& name, bool force = false);
    engine::Event<const std::string&> DownloadAssetComplete, DownloadAssetFailed;

    bool IsAssetsBundleDownloaded(const std::string& name) const;
    // From now on the whole game finds its files, as by AssetManager::LoadExcelAsset. Null if it is missing
    // or damaged.
    std::shared_ptr<const engine::Bundle> LoadActivityAssetBundle(const std::string& name);

    static std::string GetActivityAssetFilePath(const std::string& name);

private:
    engine::Step Download(std::string name, double timeLimit);
    bool Store(const std::string& name, const std::string& bundle);

    bool _isSettingDownloaded = false;
    std::set<std::string> _requested; // in this run, without those that failed
    std::map<std::string, std::shared_ptr<const engine::Bundle>> _assetBundleDic;
    engine::StepHost _steps;
};
