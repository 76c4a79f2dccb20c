/*
 * A small drop-down menu, created by Show and destroyed when its closing motion ends. _me points
 * to the latest one, which lets the static IsOpen and Close work without an instance. Drop and Go
 * both move and fade _panel, so they share _motions and only one of them may run.
 */
#include "lobby/settings/SettingMenu.h"

#include "engine/animation/Tween.h"
#include "engine/core/Node.h"
#include "framework/CloseAndOpenUI.h"
#include "framework/UIUtility.h"
#include "lobby/settings/SettingController.h"
#include "machine/MachineController.h"
#include "machine/PuzzleMachine.h"
#include "machine/presentation/MachineBarBase.h"
#include "social/FacebookLikes.h"
#include "ui/audio/AudioManager.h"
#include "ui/scenes/ScenesController.h"

#include <cmath>

using namespace engine;

COMPONENT_TYPE(
    SettingMenu,
    FIELD(_panel),
    FIELD(_gameRuleObject),
    FIELD(_musicToggle),
    FIELD(_soundToggle),
    OPERATION(MusicOnClick),
    OPERATION(SoundOnClick),
    OPERATION(LikeUsOnClick),
    OPERATION(GameRuleOnClick),
    OPERATION(SettingOnClick),
    OPERATION(CloseOnClick))

void SettingMenu::Show(Node& parent) {
    _me = UIUtility::CreateObj("Map/SettingPrefab/SettingMenu", &parent)->Get<SettingMenu>();
}

bool SettingMenu::IsOpen() {
    return _me && _me->GetNode().IsActive();
}

void SettingMenu::Close() {
    if (!IsOpen())
        return;
    // Set before the node is switched off. IsOpen is false from then on, so a second Close during
    // the fade does nothing.
    _me->GetNode().lingers = true;
    _me->GetNode().SetActive(false);
    // Stops a Drop that is still running, which would otherwise go on setting the same shift and
    // alpha as Go.
    _me->_motions.StopAll();
    _me->_motions.Start(_me->Go());
}

void SettingMenu::OnEnable() {
    Refresh();
    _motions.Start(Drop());
}

void SettingMenu::Refresh() {
    _gameRuleObject->SetActive(ScenesController::GetCurrSceneName() == ScenesController::GameSceneName);
    _musicToggle->UpdateState(AudioManager::IsMusicOn());
    _soundToggle->UpdateState(AudioManager::IsSoundOn());
}

void SettingMenu::MusicOnClick() {
    AudioManager::SetMusicOn(!AudioManager::IsMusicOn());
    Refresh();
}

void SettingMenu::SoundOnClick() {
    AudioManager::SetSoundOn(!AudioManager::IsSoundOn());
    Refresh();
}

void SettingMenu::LikeUsOnClick() {
    FacebookLikes::Instance().JumpToFacebookPage();
}

void SettingMenu::GameRuleOnClick() {
    Close();
    // Outside a machine there is no view, and the click only closes the menu.
    if (const PuzzleMachine* machine = MachineController::Instance().View())
        machine->MachineBar().PayTableButtonDown();
}

void SettingMenu::SettingOnClick() {
    Close();
    SettingController::Instance()->Show();
}

Step SettingMenu::Drop() {
    return Tween(0.22f, Ease::Linear, [this](float share) {
        // Starts at a shift of 50 and fully transparent, and ends at 0 and opaque. OutBack runs a
        // little past 1 before it settles, so the panel briefly overshoots its place.
        _panel->SetNudge(
            {.shift = {0, 50 * (1 - At(Ease::OutBack, share))}, .alpha = At(Ease::OutQuad, share)});
    });
}

Step SettingMenu::Go() {
    co_await Tween(0.12f, Ease::InQuad, [this](float share) {
        _panel->SetNudge({.shift = {0, 30 * share}, .alpha = 1 - share});
    });
    // The node may go only after the tween, which still uses _panel.
    GetNode().Destroy();
}
