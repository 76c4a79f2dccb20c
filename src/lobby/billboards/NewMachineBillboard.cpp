#include "lobby/billboards/NewMachineBillboard.h"

#include "events/LobbyEvents.h"
#include "framework/TovrelEventManager.h"
#include "ui/audio/AudioManager.h"

COMPONENT_TYPE(NewMachineBillboard, FIELD(MachineName), OPERATION(OnBoardClick))

void NewMachineBillboard::OnBoardClick() {
    AudioManager::PlaySound(AudioType::Click);
    TovrelEventManager::instance().Raise(ScrollAndClickEvent{MachineName});
}
