/*
 * Fetches a feature's table and the bundles that its rows name, and raises onChange when something
 * usable has come. Init must run for finished downloads to be noticed. The feature answers
 * onChange with Need, which rebuilds _missing and restarts the download loop. The two handlers
 * take bundles out of _missing, and the loop ends once it is empty.
 */
#include "assets/SettingBundles.h"

#include "assets/ActivityAssetManager.h"
#include "framework/NetworkTimeHelper.h"
#include "net/NetWorkHelper.h"

namespace {

constexpr double kLongestPause = 60; // seconds, between two tries to download

} // namespace

SettingBundles::SettingBundles(std::string setting) : _setting(std::move(setting)) {
    if (!_setting.empty())
        _missing.insert(_setting);
}

void SettingBundles::Init() {
    ActivityAssetManager& content = ActivityAssetManager::Instance();
    content.DownloadAssetComplete.Add(this, &SettingBundles::OnDownloadComplete);
    content.DownloadAssetFailed.Add(this, &SettingBundles::OnDownloadFailed);
    // The stored table can be used at once but stays in _missing, so the newest is still fetched.
    if (!_setting.empty() && content.LoadActivityAssetBundle(_setting))
        onChange.Raise();
    StartDownload();
}

void SettingBundles::Need(const std::set<std::string>& bundles) {
    const bool isSettingMissing = !IsSettingReady();
    // The table counts as one. With three bundles named and one of them missing, 3 of 4 are
    // reported as downloaded.
    _count = 1;
    _missing.clear();
    if (isSettingMissing)
        _missing.insert(_setting);
    ActivityAssetManager& content = ActivityAssetManager::Instance();
    for (const std::string& bundle : bundles) {
        if (bundle.empty())
            continue;
        ++_count;
        if (!content.LoadActivityAssetBundle(bundle) && !content.IsRefused(bundle))
            _missing.insert(bundle);
    }
    StartDownload();
}

bool SettingBundles::IsAllAssetsPrepared() const {
    return _missing.empty() || !NetworkTimeHelper::Instance().IsServerTimeGetted();
}

void SettingBundles::StartDownload() {
    _download.Stop();
    _download = _steps.Start(Download());
}

// The network may come back at any time, and nothing starts without it.
engine::Step SettingBundles::Download() {
    // The pauses last 1, 2, 4, 8, 16, 32 and from then on 60 seconds.
    for (double pause = 1; !_missing.empty(); pause = std::min(pause * 2, kLongestPause)) {
        co_await engine::Until(NetWorkHelper::NetworkCanReach);
        // This is a copy, because a handler that ran during the loop would erase from _missing.
        const std::set<std::string> missing = _missing;
        for (const std::string& bundle : missing)
            ActivityAssetManager::Instance().StartDownloadAssetsBundle(bundle, /*force=*/bundle == _setting);
        co_await engine::Seconds(pause);
    }
}

void SettingBundles::OnDownloadComplete(const std::string& bundle) {
    if (_missing.erase(bundle) == 0)
        return;
    ActivityAssetManager::Instance().LoadActivityAssetBundle(bundle);
    onChange.Raise();
}

// A table of an earlier run will do, and so will the one that is built in if the newest has a mistake.
void SettingBundles::OnDownloadFailed(const std::string& bundle) {
    const ActivityAssetManager& content = ActivityAssetManager::Instance();
    // Any other bundle stays in _missing, and the loop asks for it again.
    if ((content.IsAssetsBundleDownloaded(bundle) || content.IsRefused(bundle)) && _missing.erase(bundle) > 0)
        onChange.Raise();
}
