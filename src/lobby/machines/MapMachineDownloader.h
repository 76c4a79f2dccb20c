#pragma once
#include "engine/core/Component.h"
#include "framework/Callback.h"

#include <string>

namespace engine {
class Slider;
class Text;
} // namespace engine

// On the entry of a machine: the mark that it must be downloaded first, and how far that is.
class MapMachineDownloader : public engine::Component {
    COMPONENT(MapMachineDownloader, engine::Component)
public:
    void Init(const std::string& machine);        // joins a download that an earlier entry has started
    void StartDownload(Callback<> successAction); // tells the player if it fails
    void RefreshDownloadIcon();
    bool IsDownloading() const { return _isDownloading; }

private:
    void ShowProgress(float progress);
    void End(bool isThere, const Callback<>& successAction);

    engine::Ref<engine::Node> _downloadIcon;
    engine::Ref<engine::Node> _unlockReason; // makes room for the progress
    engine::Ref<engine::Slider> _sliderDownload;
    engine::Ref<engine::Text> _loadingText;

    std::string _machineName;
    bool _isDownloading = false;
};
