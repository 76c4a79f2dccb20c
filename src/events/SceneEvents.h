#pragma once
#include <string>

// A scene change behind the loading screen raises these four, in this order.
struct StartLoadSceneEvent {
    std::string PreviousSceneName, SceneName;
};
struct LoadSceneFinishedEvent { // the new scene is there
    std::string PreviousSceneName, SceneName;
};
struct AfterFinishedSceneEvent {
    std::string PreviousSceneName, SceneName;
};
struct EndFinishedSceneEvent {
    std::string PreviousSceneName, SceneName;
};

struct EnterGameSceneEvent {};    // the change to a machine has begun
struct EnterMainMapSceneEvent {}; // the change to the lobby has begun
struct BackToMainMapEvent {};     // asks for it; raised by nobody

struct AllPopWindowsCloseEvent {}; // the last open window of the queue has closed
