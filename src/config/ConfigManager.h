#pragma once
#include "config/ConfigTable.h"

// All tables that the whole game asks. A new one is a line in the source file.
namespace ConfigManager {

void Init();   // loads them; before the managers that ask them
void Reload(); // after a live update

// Applies the rules of the table with this name, such as "Game/GameSetting_VIP", if it is one of them.
void Check(const std::string& name, const Sheet& cells, const TellMistake& tell);

} // namespace ConfigManager
