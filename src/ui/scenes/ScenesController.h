#pragma once
#include "engine/core/Step.h"
#include "framework/Callback.h"
#include "framework/SimpleSingleton.h"

#include <string>

// The way between the scenes of the game: the loading screen, the lobby and the machine. Features follow a
// change by the events in events/SceneEvents.h. A change within the game waits behind a loading screen and
// saves the player's records at its end. While one is under way others are refused.
class ScenesController : public SimpleSingleton<ScenesController> {
public:
    static constexpr const char* MainMapSceneName = "MainMapNew"; // the lobby
    static constexpr const char* GameSceneName = "Game";
    static constexpr const char* StartLoadingSceneName = "StartLoading";

    void EnterMainMapScene(Callback<> callback = {});
    void EnterGameScene(Callback<> callback = {}); // the machine has been chosen

    // From the loading screen, which shows what happens.
    void StartLoadingEnterMainMapScene();
    // Without a name to a new player's first machine, if the settings name one.
    void StartLoadingEnterGameScene(std::string machine = "");

    // The scene of the last finished change.
    bool IsInMainMapScene() const { return _sceneName == MainMapSceneName; }
    bool IsInGameScene() const { return _sceneName == GameSceneName; }
    const std::string& SceneName() const { return _sceneName; }
    const std::string& PreviousSceneName() const { return _previousSceneName; }
    static std::string GetCurrSceneName(); // that is on screen now

    bool IsAsyncLoading() const { return _isAsyncLoading; }

private:
    bool TryLoad(const std::string& scene, bool hasOverlay, Callback<> callback);
    engine::Step Load(std::string scene, bool hasOverlay, Callback<> callback);

    std::string _sceneName = GetCurrSceneName(), _previousSceneName = _sceneName;
    bool _isAsyncLoading = false;
    engine::StepHost _steps;
};
