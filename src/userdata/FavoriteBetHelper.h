#pragma once

// Which bet the player likes best. Bets are counted by their index among a machine's bets.
namespace FavoriteBetHelper {

void AddBetCount(int betId); // a round was played
int GetFavoriteBetId();      // of equals not the last one, then the one that was played first

} // namespace FavoriteBetHelper
