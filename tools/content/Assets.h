#pragma once
#include "engine/core/Content.h"

#include <map>
#include <string>
#include <vector>

namespace content {

struct Folders {
    std::string content; // what designers edit
    std::string project; // tools and node_modules
    std::string made;    // pictures and sounds, as the tools make them; may be thrown away
};

// Resource paths, and the files that the resources come from.
using Assets = std::map<std::string, std::string>;

// All resources of the game. What has changed among pictures and sounds is made first, except for those whose
// paths fit the regular expression.
Assets FindAssets(const Folders& folders, std::vector<std::string>& problems, const std::string& notYet = {});

// Gives the game the resources as they lie in their files, without a bundle.
engine::Content::Reader ReaderOf(Assets assets);

} // namespace content
