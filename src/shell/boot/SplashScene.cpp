/*
 * Lets the frame in which it starts end before it opens the loading scene.
 */
#include "shell/boot/SplashScene.h"

#include "engine/core/World.h"
#include "ui/scenes/ScenesController.h"

using namespace engine;

COMPONENT_TYPE(SplashScene)

Step SplashScene::Leave() {
    co_await EndOfFrame();
    World::Current().scenes.Open(ScenesController::StartLoadingSceneName);
}
