/*
 * Makes views from templates under one of two parents, and passes null on if none was made.
 */
#include "shell/windows/PopWindowManager.h"

#include "framework/UIUtility.h"
#include "shell/windows/PopUpControler.h"

using namespace engine;

COMPONENT_TYPE(PopWindowManager, FIELD(PopWindowParent), FIELD(PopTipParent))

void PopWindowManager::Init() {
    Instance(); // makes its view
}

Node* PopWindowManager::PopWindow(const std::string& path, Node& parent) {
    Node* window = UIUtility::CreateObj(
        path, &parent, /*resetPosition=*/true, /*resetRotation=*/true, /*resetScale=*/true);
    // Only a view with a PopUpControler starts hidden; a view without one is left as it was made.
    if (window && window->Get<PopUpControler>())
        window->SetActive(false);
    return window;
}
