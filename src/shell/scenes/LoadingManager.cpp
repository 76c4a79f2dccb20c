/*
 * Makes the screen once, hidden, and switches it on and off; without a screen, ShowLoading does
 * nothing.
 */
#include "shell/scenes/LoadingManager.h"

#include "engine/core/Node.h"
#include "framework/UIUtility.h"

COMPONENT_TYPE(LoadingManager)

void LoadingManager::Init() {
    if (_loading)
        return;
    _loading = UIUtility::CreateObj("Map/Loading/Loading");
    if (_loading)
        _loading->SetSurvivesSceneChange(true);
    ShowLoading(false);
}

void LoadingManager::ShowLoading(bool show) {
    if (_loading)
        _loading->SetActive(show);
}
