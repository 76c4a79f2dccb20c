#pragma once
#include "framework/Singleton.h"

// The screen that covers whatever takes long. It outlives the scenes.
class LoadingManager : public Singleton<LoadingManager> {
    COMPONENT(LoadingManager, Singleton<LoadingManager>)
public:
    void Init();                 // makes the screen
    void ShowLoading(bool show); // it goes softly, and lets touches through meanwhile

private:
    engine::Step Fade();

    engine::Ref<engine::Node> _loading;
    engine::StepHandle _fade;
};
