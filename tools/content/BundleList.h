#pragma once
#include "tools/content/Assets.h"

#include <map>
#include <string>
#include <vector>

namespace content {

// What goes where, by the name of the bundle; content/bundles.json says so and tells its own format.
struct BundleList {
    std::map<std::string, Assets> machines, events, updates;
    std::string updateVersion;
    Assets notifications; // pictures, each a file of its own
    Assets builtIn;       // what the application has from the start
};

// An empty bundle is a mistake and left out.
BundleList ReadBundleList(const std::string& file, const Assets& assets, std::vector<std::string>& problems);

} // namespace content
