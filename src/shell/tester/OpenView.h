#pragma once
#include <string>

// Shows any view template in the way of its kind: a window asks for its turn, a tip comes above all, a scene
// is entered, and anything else lies where tips do. "Map/QuitGameUI", "Scenes/Game". False if there is no
// such template.
bool OpenView(const std::string& path);
