#include "ui/scenes/ScenesController.h"

#include "config/MapSettingConfig.h"
#include "core/spin/PlayedMachine.h"
#include "engine/core/World.h"
#include "engine/view/AtlasPages.h"
#include "engine/view/PictureLoad.h"
#include "events/AccountEvents.h"
#include "events/SceneEvents.h"
#include "framework/TovrelEventManager.h"
#include "ui/scenes/LoadingManager.h"
#include "ui/windows/UIManager.h"
#include "ui/windows/WindowManager.h"
#include "userdata/UserBasicData.h"
#include "userdata/UserDeviceLocalData.h"

using namespace engine;

namespace {

template <class Event>
void Raise(const Event& event = {}) {
    TovrelEventManager::instance().Raise(event);
}

void SaveRecords() {
    UserBasicData::Instance().Save();
    UserDeviceLocalData::Instance().Save();
}

// Effects that the scene has made as it started are still hidden. Their pictures, and room for those that
// play will bring, must not cost a frame later.
Step LoadHiddenPictures() {
    World& world = World::Current();
    std::vector<std::string> names;
    for (const Node* root : world.Roots())
        std::ranges::copy(FindPictures(*root), std::back_inserter(names));
    PictureLoad pictures(std::move(names));
    co_await Until([&pictures] { return pictures.IsDone(); });
    world.atlas.Pages().MakeRoom();
}

} // namespace

std::string ScenesController::GetCurrSceneName() {
    return World::Current().scenes.Name();
}

void ScenesController::EnterMainMapScene(Callback<> callback) {
    if (!TryLoad(MainMapSceneName, /*hasOverlay=*/true, std::move(callback)))
        return;
    Raise<EnterMainMapSceneEvent>();
    Raise<SaveUserDataToServerEvent>();
}

void ScenesController::EnterGameScene(Callback<> callback) {
    if (TryLoad(GameSceneName, /*hasOverlay=*/true, std::move(callback)))
        Raise<EnterGameSceneEvent>();
}

void ScenesController::StartLoadingEnterMainMapScene() {
    Raise<EnterMainMapSceneEvent>();
    TryLoad(MainMapSceneName, /*hasOverlay=*/false, {});
}

void ScenesController::StartLoadingEnterGameScene(std::string machine) {
    Raise<EnterGameSceneEvent>();
    if (machine.empty())
        machine = MapSettingConfig::Instance().Read("NewPlayerEnterMachine");
    if (!machine.empty())
        PlayedMachine::Instance().Name = machine;
    TryLoad(machine.empty() ? MainMapSceneName : GameSceneName, /*hasOverlay=*/false, {});
}

bool ScenesController::TryLoad(const std::string& scene, bool hasOverlay, Callback<> callback) {
    if (_isAsyncLoading)
        return false;
    _isAsyncLoading = true;
    _steps.Start(Load(scene, hasOverlay, std::move(callback)));
    return true;
}

Step ScenesController::Load(std::string scene, bool hasOverlay, Callback<> callback) {
    const std::string previous = GetCurrSceneName();
    if (hasOverlay) {
        LoadingManager::Instance().ShowLoading(true);
        UIManager::Instance().CleanPopupsOnSceneLoad();
    }
    Raise(StartLoadSceneEvent{previous, scene});
    WindowManager::Instance().ClearAllWindows();
    Scenes& scenes = World::Current().scenes;
    scenes.Load(scene);
    co_await Until([&scenes] { return !scenes.IsLoading(); });
    if (World::Current().screen.IsOpen()) // where nobody looks, not even a frame is spent on pictures
        co_await LoadHiddenPictures();

    _previousSceneName = previous;
    _sceneName = scenes.Name();
    Raise(LoadSceneFinishedEvent{previous, _sceneName});
    co_await NextFrame();
    Raise(AfterFinishedSceneEvent{previous, _sceneName});
    co_await NextFrame();
    Raise(EndFinishedSceneEvent{previous, _sceneName});
    _isAsyncLoading = false;
    if (callback)
        callback();
    if (!hasOverlay)
        co_return;
    SaveRecords();
    if (!_isAsyncLoading) // the callback may have gone on to another scene, behind the same screen
        LoadingManager::Instance().ShowLoading(false);
}
