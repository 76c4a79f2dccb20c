#pragma once
#include <vector>

struct DiceData;

namespace DiceHelper {

// Players who have just bought a roll or closed the window often are left alone for some days.
bool UserInNoDisturbState();

int PlayDiceResult(const DiceData& dice); // the sum of all dice, drawn by the chances of the row
std::vector<int> CalculateResultByDiceCount(int diceCount, int total); // any faces that make this sum

} // namespace DiceHelper
