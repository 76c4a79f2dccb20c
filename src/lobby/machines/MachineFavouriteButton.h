#pragma once
#include "engine/core/Component.h"

#include <string>

namespace engine {
class Node;
} // namespace engine

// On the entry of a machine that can be played: whether it is one of the player's favourites, which come
// first in the lobby.
class MachineFavouriteButton : public engine::Component {
    COMPONENT(MachineFavouriteButton, engine::Component)
public:
    void Init(const std::string& machine);
    void Refresh();
    void AddFavourite();
    void RemoveFavourite();

private:
    engine::Step Pop();

    engine::Ref<engine::Node> favouriteStateGob, notFavouriteStateGob; // its two faces
    std::string _machineName;
};
