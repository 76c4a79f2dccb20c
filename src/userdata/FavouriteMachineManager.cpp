/*
 * Keeps favourites as a list of names in the user's record. Adding looks for the name first, so it
 * doesn't enter twice, and both ways of changing the list save only if it did change.
 */
#include "userdata/FavouriteMachineManager.h"

#include "userdata/UserBasicData.h"

#include <algorithm>

bool FavouriteMachineManager::TryAddFavouriteMachine(const std::string& machine) {
    if (IsFavouriteMachine(machine))
        return false;
    UserBasicData& user = UserBasicData::Instance();
    user.FavouriteMachines->push_back(machine);
    user.Save();
    return true;
}

bool FavouriteMachineManager::TryRemoveFavouriteMachine(const std::string& machine) {
    UserBasicData& user = UserBasicData::Instance();
    if (std::erase(*user.FavouriteMachines, machine) == 0)
        return false;
    user.Save();
    return true;
}

// Removing a machine moves those behind it down by one, so an index holds only until then.
int FavouriteMachineManager::GetFavouriteMachineIndex(const std::string& machine) const {
    const std::vector<std::string>& machines = UserBasicData::Instance().FavouriteMachines;
    const auto found = std::ranges::find(machines, machine);
    return found == machines.end() ? -1 : static_cast<int>(found - machines.begin());
}
