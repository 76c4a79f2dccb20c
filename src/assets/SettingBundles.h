#pragma once
#include "engine/core/Event.h"
#include "engine/core/Step.h"

#include <set>
#include <string>

// The bundles that a feature needs before players see it: a table that the server may change at any time, and
// the pictures that its rows name. It asks for each until it has come, after growing pauses, and the loading
// screen waits meanwhile.
class SettingBundles : public engine::Object {
public:
    explicit SettingBundles(std::string setting = ""); // the bundle of the table, unless that comes by itself

    // Takes the table that an earlier run has stored, and downloads the newest.
    void Init();
    // Whatever has come can be used from now on. The feature reads its table again, and says what that needs.
    engine::Event<> onChange;
    void Need(const std::set<std::string>& bundles); // the table's; names may be empty

    // The newest table is here, or nothing better will come in this run.
    bool IsSettingReady() const { return !_missing.contains(_setting); }
    bool IsAllAssetsPrepared() const; // nobody need wait: everything has come, or there is no server
    int DownloadedAssetCount() const { return AllAssetCount() - static_cast<int>(_missing.size()); }
    int AllAssetCount() const { return _count; }

private:
    void StartDownload();
    engine::Step Download();
    void OnDownloadComplete(const std::string& bundle);
    void OnDownloadFailed(const std::string& bundle);

    const std::string _setting;
    std::set<std::string> _missing;
    int _count = 1; // all that are needed
    engine::StepHost _steps;
    engine::StepHandle _download;
};
