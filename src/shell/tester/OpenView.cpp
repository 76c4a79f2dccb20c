/*
 * Loads the template at a path, looks at the components on its root and passes the path to the
 * manager that shows such views. The tests run from the most special kind to the plainest: scene,
 * billboard, event window, queued window, and last the layer of tips. Their order matters, because
 * the first that fits decides.
 */
#include "shell/tester/OpenView.h"

#include "activities/props/PropsActivityController.h"
#include "assets/AssetManager.h"
#include "config/MapSettingConfig.h"
#include "engine/core/Template.h"
#include "framework/UIUtility.h"
#include "machine/MachineController.h"
#include "ui/billboards/BillBoardBase.h"
#include "ui/billboards/BillBoardManager.h"
#include "ui/scenes/ScenesController.h"
#include "ui/windows/PopUpControler.h"
#include "ui/windows/PopWindowManager.h"
#include "ui/windows/SimpleTipView.h"
#include "ui/windows/UIManager.h"

#include <stdexcept>

using namespace engine;

namespace {

constexpr std::string_view kScenes = "Scenes/", kOfMachines = "Game/";

// A round that is left in its middle would be played and paid again.
void EnterScene(const std::string& name) {
    const MachineController& played = MachineController::Instance();
    // With no machine open IsPlaying is false and any scene may be entered. With one open, only
    // the idle state lets the player go.
    if (played.IsPlaying() && !played.IsMachineStateIdle())
        throw std::runtime_error("the machine can't be left before its round is over");
    ScenesController& scenes = ScenesController::Instance();
    if (name == ScenesController::MainMapSceneName) {
        scenes.EnterMainMapScene();
    } else if (name == ScenesController::GameSceneName) {
        MachineController& machine = MachineController::Instance(); // the last one again
        // The setting fills in only an empty name, so a machine that was chosen before is entered
        // again.
        if (machine.Name().empty())
            machine.SetMachineName(MapSettingConfig::Instance().Read("NewPlayerEnterMachine"));
        scenes.EnterGameScene();
    } else {
        World::Current().scenes.Open(name);
    }
}

// The event's controller gives it all that it shows.
Node* OpenWindowOfEvent(const std::string& path) {
    // Without a slash rfind gives npos, and npos + 1 is 0, so the whole path is the name.
    // "Map/QuitGameUI" gives "QuitGameUI".
    const std::string name = path.substr(path.rfind('/') + 1);
    for (PropsActivityController* controller : PropsActivityController::All()) {
        // The full path is compared because the short name alone could also fit a window of
        // another event. A controller without an activity is passed over.
        if (controller->Activity() && controller->Activity()->PathOf(name) == path)
            return controller->TryPopWindow(name, {.wait = true});
    }
    throw std::runtime_error(path + " needs its event");
}

} // namespace

Node* OpenView(const std::string& path) {
    const auto view = AssetManager::Instance().LoadAsset<Template>(path);
    if (!view)
        throw std::runtime_error("there is no view " + path);
    if (path.starts_with(kScenes)) {
        EnterScene(path.substr(kScenes.size()));
        return nullptr;
    }
    if (view->Root().Get<BillBoardBase>()) {
        Node* panel = UIUtility::CreateObj(path);
        BillBoardManager::Instance().Add(*panel->Get<BillBoardBase>());
        return panel;
    }
    // Billboards have returned by now, so one whose path starts with "Game/" is shown even without
    // a machine.
    if (path.starts_with(kOfMachines) && !MachineController::Instance().IsPlaying())
        throw std::runtime_error(path + " needs a machine");
    // Asked before PopUpControler, so a root that passes both tests goes to its event's controller
    // and not straight into the queue.
    if (view->Root().Get<PropsPopWindow>())
        return OpenWindowOfEvent(path);
    if (view->Root().Get<PopUpControler>())
        return &UIManager::Instance().ShowPopup<PopUpControler>(path)->GetNode();
    Node* node = PopWindowManager::Instance()->TryPopTipWindow(path);
    if (auto* tip = node->Get<SimpleTipView>()) {
        tip->Init();
        tip->Show();
    }
    return node;
}
