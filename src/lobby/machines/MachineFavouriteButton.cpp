/*
 * Shows one of two faces for a machine, or neither while it must still be downloaded. The button
 * keeps no state but the name: each tap changes FavouriteMachineManager and then calls Refresh,
 * which reads the answer back, so the faces follow what was recorded.
 */
#include "lobby/machines/MachineFavouriteButton.h"

#include "assets/MachineAssetManager.h"
#include "engine/animation/Tween.h"
#include "engine/core/Node.h"
#include "ui/audio/AudioManager.h"
#include "userdata/FavouriteMachineManager.h"

using namespace engine;

COMPONENT_TYPE(
    MachineFavouriteButton,
    FIELD(favouriteStateGob),
    FIELD(notFavouriteStateGob),
    OPERATION(AddFavourite),
    OPERATION(RemoveFavourite))

void MachineFavouriteButton::Init(const std::string& machine) {
    _machineName = machine;
    Refresh();
}

void MachineFavouriteButton::Refresh() {
    const bool isThere = !MachineAssetManager::Instance().ShouldDownload(_machineName);
    const bool isFavourite = FavouriteMachineManager::Instance().IsFavouriteMachine(_machineName);
    favouriteStateGob->SetActive(isThere && isFavourite);
    notFavouriteStateGob->SetActive(isThere && !isFavourite);
}

void MachineFavouriteButton::AddFavourite() {
    AudioManager::PlaySound(AudioType::Click);
    FavouriteMachineManager::Instance().TryAddFavouriteMachine(_machineName);
    Refresh();
    // Comes after Refresh, which is what makes the swelling face active.
    Start(Pop());
}

void MachineFavouriteButton::RemoveFavourite() {
    AudioManager::PlaySound(AudioType::Click);
    FavouriteMachineManager::Instance().TryRemoveFavouriteMachine(_machineName);
    Refresh();
}

Step MachineFavouriteButton::Pop() {
    const Ref<Node> face = favouriteStateGob;
    // Swells to one and a half times its size, then settles at 1; OutBack runs slightly past its
    // target before it rests.
    co_await ScaleTo(face, {1.5f, 1.5f, 1}, 0.12f);
    co_await ScaleTo(face, {1, 1, 1}, 0.3f, Ease::OutBack);
}
