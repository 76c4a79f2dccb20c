/*
 * Runs the download of one machine's content and shows its progress on the entry. StartDownload
 * swaps the icon for the slider and hands three callbacks to MachineAssetDownloaderManager;
 * progress goes to ShowProgress, and success or failure to End, which restores the entry. The
 * download belongs to the manager, so it can outlive this component.
 */
#include "lobby/machines/MapMachineDownloader.h"

#include "assets/MachineAssetDownloaderManager.h"
#include "assets/MachineAssetManager.h"
#include "config/LocalizationConfig.h"
#include "engine/core/Node.h"
#include "engine/core/World.h"
#include "engine/view/Text.h"
#include "engine/widgets/Slider.h"
#include "lobby/rules/MachineUnlockManager.h"
#include "net/NetWorkHelper.h"
#include "sdk/analytics/AnalysisManager.h"
#include "ui/windows/CommonTipsController.h"

#include <cstdio>

using namespace engine;

COMPONENT_TYPE(
    MapMachineDownloader,
    FIELD(_downloadIcon),
    OPTIONAL(_unlockReason),
    FIELD(_sliderDownload),
    FIELD(_loadingText))

void MapMachineDownloader::Init(const std::string& machine) {
    _machineName = machine;
    RefreshDownloadIcon();
    // The empty action means that a joined download only updates the entry when it ends; it
    // doesn't take the player into the machine.
    if (MachineAssetDownloaderManager::Instance().IsDownloading(machine))
        StartDownload({});
}

void MapMachineDownloader::RefreshDownloadIcon() {
    _downloadIcon->SetActive(
        !_isDownloading && MachineAssetManager::Instance().ShouldDownload(_machineName) &&
        MachineUnlockManager::Instance().CheckMachineUnlock(_machineName));
}

void MapMachineDownloader::StartDownload(Callback<> successAction) {
    if (!NetWorkHelper::NetworkCanReach()) {
        End(false, {});
        return;
    }
    _isDownloading = true;
    // Reads _isDownloading, so the flag must be set first for the icon to vanish.
    RefreshDownloadIcon();
    _unlockReason->SetActive(false);
    _sliderDownload->GetNode().SetActive(true);
    ShowProgress(0);
    // Counts from this call, so a joined download is timed from the joining. The cast drops
    // fractions: 12.9 seconds are reported as 12.
    const auto secondsSince = [start = World::Current().clock.RealTime()] {
        return static_cast<std::int64_t>(World::Current().clock.RealTime() - start);
    };
    // The player may leave the lobby meanwhile.
    MachineAssetDownloaderManager::Instance().StartDownloadMachineAsset(
        _machineName,
        {.OnUpdate =
             [self = Ref(this)](float progress) {
                 if (self)
                     self->ShowProgress(progress);
             },
         .OnSuccess =
             [self = Ref(this), successAction, machine = _machineName, secondsSince] {
                 // Uses the copied name and start time and not the component, so the result is
                 // reported even when the entry is gone.
                 AnalysisManager::Instance().OnDownloadMachineSuccess(machine, secondsSince());
                 if (self)
                     self->End(true, successAction);
             },
         .OnFail =
             [self = Ref(this), machine = _machineName, secondsSince](const std::string& error) {
                 AnalysisManager::Instance().OnDownloadMachineFail(machine, error, secondsSince());
                 if (self)
                     self->End(false, {});
             }});
}

void MapMachineDownloader::ShowProgress(float progress) {
    _sliderDownload->SetValue(progress);
    char text[16];
    // A progress of 0.456 reads 45.6%.
    std::snprintf(text, sizeof text, "%.1f%%", progress * 100);
    _loadingText->text = text;
}

void MapMachineDownloader::End(bool isThere, const Callback<>& successAction) {
    // Cleared before RefreshDownloadIcon, which would otherwise keep the icon hidden after a
    // failure.
    _isDownloading = false;
    _unlockReason->SetActive(true);
    _sliderDownload->GetNode().SetActive(false);
    RefreshDownloadIcon();
    if (!isThere)
        CommonTipsController::Instance().ShowTips(
            LocalizationConfig::Instance().GetValue("no_internet_warning"));
    else if (successAction)
        successAction();
}
