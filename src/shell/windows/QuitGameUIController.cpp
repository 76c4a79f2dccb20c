/*
 * Ends the application when the player confirms that they want to leave.
 */
#include "shell/windows/QuitGameUIController.h"

#include "engine/core/World.h"

COMPONENT_TYPE(QuitGameUIController, OPERATION(Quit))

void QuitGameUIController::Quit() {
    engine::World::Current().application.Quit();
}
