#pragma once
#include "tools/content/Assets.h"

namespace content {

class Tables;

// What can be opened once on the board of a bonus game is as many as the machine's settings say, and has a
// picture for all that they let players find.
void CheckBonusBoard(const Assets& assets, const std::string& sheet, Tables& tables);

} // namespace content
