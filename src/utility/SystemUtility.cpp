/*
 * Hands the screen's sleep to SDL's screen saver switch and the frame rate to the application
 * settings of the current World.
 */
#include "utility/SystemUtility.h"

#include "engine/core/World.h"

#include <SDL_video.h>

void SystemUtility::EnableScreenSleep() {
    SDL_EnableScreenSaver();
}

void SystemUtility::DisableScreenSleep() {
    SDL_DisableScreenSaver();
}

void SystemUtility::Set30FPS() {
    engine::World::Current().application.frameRate = 30;
}

void SystemUtility::Set60FPS() {
    engine::World::Current().application.frameRate = 60;
}
