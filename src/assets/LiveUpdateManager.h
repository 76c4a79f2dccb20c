#pragma once
#include "assets/AssetSources.h"
#include "engine/core/Event.h"
#include "engine/core/Step.h"
#include "framework/SimpleSingleton.h"
#include "utility/OrderedMap.h"

#include <map>
#include <string>
#include <vector>

enum class LiveUpdateState { None, Updating, Success, Fail };
enum class LiveUpdateSave { Done, Refused, NoSpace };

// The bundles of a live update.
struct BundleInfo {
    std::string resourceVersion;
    OrderedMap<std::string, std::string> hashes; // by bundle

    std::vector<std::string> AssetBundleNames() const;
};

// Newer content than the application has built in. It lies in the player's data folder:
//
//   LiveUpdate/LiveUpdateVersion    the version in use, such as 3.43.5
//   LiveUpdate/ABTestVersion        that of a test group, 3.43.5.1; it goes first
//   LiveUpdate/RefusedVersion       one that this application could not use, and doesn't download again
//   LiveUpdate/3.43.5/              the bundles of that version with AssetMap.txt, which tells the bundle of
//                                   each file, and BundleInfo.txt
//
// Content for another major or minor version of the application is ignored. A version with a damaged bundle
// counts as missing, so that it is downloaded again.
class LiveUpdateManager : public SimpleSingleton<LiveUpdateManager> {
public:
    void Init(); // takes up what earlier runs have stored

    // Asks the server for newer content, and takes it. Success means that there is nothing newer any more.
    void StartLiveUpdate();
    LiveUpdateState State() const { return _state; }
    engine::Event<> LiveUpdateSuccessEvent, LiveUpdateFailEvent;

    // Puts a download in use: the two lists as they came, and the bundles by name. It is refused as a whole
    // if the game cannot use all of it. Until everything is written the old content stays.
    LiveUpdateSave Save(
        const std::string& assetMapText,
        const std::string& bundleInfoText,
        const std::map<std::string, std::string>& assetBundleBytes);

    std::string GetResourceVersion() const; // stored, or else the application's own
    bool IsResourceAvailable() const;       // whether anything stored fits this application
    std::string GetUsingResourceVersion() const;
    std::string GetResourceSaveDir() const;
    bool ShouldUseResourceVersion(const std::string& version) const;
    bool HasResourceVersionFolder(const std::string& pattern) const; // "3.43.*"

    const std::map<std::string, std::string>& AssetMapDict() const { return _content.assetMap; }
    const AssetSources::LiveUpdate& GetContent() const { return _content; }
    const BundleInfo& GetBundleInfo() const { return _bundleInfo; }

private:
    engine::Step LiveUpdate();
    void End(bool isWell);
    void Use();                            // what is stored, at once
    bool Open(const std::string& version); // false if anything of it is missing or damaged

    AssetSources::LiveUpdate _content;
    BundleInfo _bundleInfo;
    bool _hasDownloadedAssetBundle = false; // lists and bundles are there
    std::string _liveUpdateResourceVersion, _abTestResourceVersion;
    LiveUpdateState _state = LiveUpdateState::None;
    engine::StepHost _steps;
};
