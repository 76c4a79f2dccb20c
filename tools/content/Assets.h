#pragma once
#include <map>
#include <string>
#include <vector>

namespace content {

struct Folders {
    std::string content; // what designers edit
    std::string project; // tools and node_modules
    std::string cache;   // may be thrown away; shared by all kinds of build
};

// Resource paths, and the files that the resources come from.
using Assets = std::map<std::string, std::string>;

// All resources of the game. Pictures and sounds are drawn and played first, as far as what they are made
// from has changed.
Assets FindAssets(const Folders& folders, std::vector<std::string>& problems);

} // namespace content
