#pragma once
#include "framework/SimpleSingleton.h"

enum class ShowWindowTime;
struct LoadSceneFinishedEvent;
struct OutOfCreditsEvent;

// Decides which windows open by themselves, and when. The tables UiWindows and Group say when and for whom; a
// feature adds its line to a list in the source file.
class PopWindowConfig : public SimpleSingleton<PopWindowConfig> {
public:
    void Init();
    void ShowWindowsAtTime(ShowWindowTime time); // those that the player's group may see

private:
    void OnLoadSceneFinished(const LoadSceneFinishedEvent& event);
    void OnOutOfCredits(const OutOfCreditsEvent& event);

    bool _haveShownWindows = false; // in this run
};
