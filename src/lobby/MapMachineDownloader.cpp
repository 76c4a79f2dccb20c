/*
 * Shows how the download of one machine stands: an icon while its assets are lacking, a slider
 * with a percentage while they load. The download belongs to MachineAssetDownloaderManager and can
 * go on after this component is gone, so the callbacks hold a Ref and test it first.
 */
#include "lobby/MapMachineDownloader.h"

#include "assets/MachineAssetDownloaderManager.h"
#include "assets/MachineAssetManager.h"
#include "engine/core/Node.h"
#include "engine/view/Text.h"
#include "engine/widgets/Slider.h"
#include "lobby/rules/MachineUnlockManager.h"

#include <cstdio>

using namespace engine;

COMPONENT_TYPE(MapMachineDownloader, FIELD(_downloadIcon), FIELD(_sliderDownload), FIELD(_loadingText))

void MapMachineDownloader::Init(const std::string& machine) {
    _machineName = machine;
    RefreshDownloadIcon();
    // Joins a download that is already running. The empty actions mean that it only shows progress
    // and enters no machine at the end.
    if (MachineAssetDownloaderManager::Instance().IsDownloading(machine))
        StartDownload({}, {});
}

void MapMachineDownloader::RefreshDownloadIcon() {
    _downloadIcon->SetActive(
        !_isDownloading && MachineAssetManager::Instance().ShouldDownload(_machineName) &&
        MachineUnlockManager::Instance().CheckMachineUnlock(_machineName));
}

void MapMachineDownloader::StartDownload(Callback<> successAction, Callback<> failAction) {
    // Set before the refresh, which hides the icon because of it.
    _isDownloading = true;
    RefreshDownloadIcon();
    _sliderDownload->GetNode().SetActive(true);
    ShowProgress(0);
    const auto end = [self = Ref(this)](const Callback<>& action) {
        if (!self) // the player has left the lobby
            return;
        // Clears the state before the action runs, so that the action no longer finds a download
        // under way.
        self->End();
        if (action)
            action();
    };
    MachineAssetDownloaderManager::Instance().StartDownloadMachineAsset(
        _machineName,
        {.OnUpdate =
             [self = Ref(this)](float progress) {
                 if (self)
                     self->ShowProgress(progress);
             },
         .OnSuccess = [end, successAction] { end(successAction); },
         .OnFail = [end, failAction](const std::string&) { end(failAction); }});
}

void MapMachineDownloader::ShowProgress(float progress) {
    _sliderDownload->SetValue(progress);
    char text[16];
    // Progress runs from 0 to 1: 0.5 reads 50.0%.
    std::snprintf(text, sizeof text, "%.1f%%", progress * 100);
    _loadingText->text = text;
}

void MapMachineDownloader::End() {
    _isDownloading = false;
    _sliderDownload->GetNode().SetActive(false);
    RefreshDownloadIcon();
}
