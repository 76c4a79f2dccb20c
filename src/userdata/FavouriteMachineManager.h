#pragma once
#include "framework/SimpleSingleton.h"

#include <string>

// The machines that the player has marked as favourites.
class FavouriteMachineManager : public SimpleSingleton<FavouriteMachineManager> {
public:
    bool TryAddFavouriteMachine(const std::string& machine); // false if it already is one
    bool TryRemoveFavouriteMachine(const std::string& machine);

    bool IsFavouriteMachine(const std::string& machine) const {
        return GetFavouriteMachineIndex(machine) >= 0;
    }
    int GetFavouriteMachineIndex(const std::string& machine) const; // in the order of marking, or -1
};
