#include "shell/tester/OpenView.h"

#include "assets/AssetManager.h"
#include "config/MapSettingConfig.h"
#include "engine/core/Template.h"
#include "machine/MachineController.h"
#include "shell/scenes/ScenesController.h"
#include "shell/windows/PopUpControler.h"
#include "shell/windows/PopWindowManager.h"
#include "shell/windows/SimpleTipView.h"
#include "shell/windows/UIManager.h"

using namespace engine;

namespace {

constexpr std::string_view kScenes = "Scenes/";

void EnterScene(const std::string& name) {
    ScenesController& scenes = ScenesController::Instance();
    if (name == ScenesController::MainMapSceneName) {
        scenes.EnterMainMapScene();
    } else if (name == ScenesController::GameSceneName) {
        MachineController& machine = MachineController::Instance(); // the last one again
        if (machine.Name().empty())
            machine.SetMachineName(MapSettingConfig::Instance().Read("NewPlayerEnterMachine"));
        scenes.EnterGameScene();
    } else {
        World::Current().scenes.Open(name);
    }
}

} // namespace

bool OpenView(const std::string& path) {
    const auto view = AssetManager::Instance().LoadAsset<Template>(path);
    if (!view)
        return false;
    if (path.starts_with(kScenes)) {
        EnterScene(path.substr(kScenes.size()));
    } else if (view->Root().Get<PopUpControler>()) {
        UIManager::Instance().ShowPopup<PopUpControler>(path);
    } else if (auto* tip = PopWindowManager::Instance()->TryPopTipWindow(path)->Get<SimpleTipView>()) {
        tip->Init();
        tip->Show();
    }
    return true;
}
