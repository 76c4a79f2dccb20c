#pragma once
#include <string>

namespace engine {
class Node;
}

// Shows any view template in the way of its kind: a window asks for its turn, a tip comes above all, and
// anything else lies where tips do. A scene is entered; for that it returns null. "Map/QuitGameUI",
// "Scenes/Game". Throws std::runtime_error if there is no such template, if it needs a machine and none is
// open, or if a scene would end a round.
engine::Node* OpenView(const std::string& path);
