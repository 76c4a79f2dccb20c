#pragma once
#include "engine/core/Step.h"
#include "framework/Callback.h"
#include "framework/SimpleSingleton.h"

#include <map>
#include <string>

// Who wants to know how the download of a machine goes.
struct MachineAssetDownloadCallback {
    Callback<float> OnUpdate; // 0 to 1
    Callback<> OnSuccess;
    Callback<const std::string&> OnFail; // with the error
};

// Downloads machines from the content server, several side by side. MachineAssetManager then has them.
class MachineAssetDownloaderManager : public SimpleSingleton<MachineAssetDownloaderManager> {
public:
    // Joins a download that is under way. It then reports to this callback only.
    void StartDownloadMachineAsset(const std::string& machine, MachineAssetDownloadCallback callback);
    // The download goes on, and nobody hears of it.
    void UnregisterDownloadCallbacks(const std::string& machine);
    bool IsDownloading(const std::string& machine) const { return _callbackDict.contains(machine); }

private:
    engine::Step Download(std::string machine);
    void End(const std::string& machine, const std::string& error);

    std::map<std::string, MachineAssetDownloadCallback> _callbackDict; // of the running downloads
    engine::StepHost _steps;
};
