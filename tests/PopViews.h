#pragma once
#include "engine/core/World.h"
#include "framework/PopViewManager.h"

// The views that outlive all scenes, as the loading screen brings them. The next scene comes at once.
inline void BringPopViews(engine::World& world) {
    world.scenes.Open("StartLoading");
    world.Frame(0);
    PopViewManager::Instance().Init();
}
