#pragma once
#include "framework/Singleton.h"

// The screen that covers whatever takes long. It outlives the scenes.
class LoadingManager : public Singleton<LoadingManager> {
    COMPONENT(LoadingManager, Singleton<LoadingManager>)
public:
    void Init(); // makes the screen
    void ShowLoading(bool show);

private:
    engine::Ref<engine::Node> _loading;
};
