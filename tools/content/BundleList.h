#pragma once
#include "tools/content/Assets.h"

#include <map>
#include <set>
#include <string>
#include <vector>

namespace content {

// What goes where, by the name of the bundle; content/bundles.json says so and tells its own format.
struct BundleList {
    std::map<std::string, Assets> machines, events, updates;
    std::set<std::string> firstMachines; // that new players play
    std::string updateVersion;
    std::map<std::string, Assets> files; // each by itself in these folders of the server
    Assets cards;                        // the same, at the addresses that the albums name
    Assets builtIn;                      // what the application has from the start
};

// An empty bundle is a mistake and left out.
BundleList ReadBundleList(const std::string& file, const Assets& assets, std::vector<std::string>& problems);

// A regular expression for the resources that a new game can do without for a while: those of the other
// machines, large cards and the server's pictures.
std::string ResourcesForLater(const std::string& file);

} // namespace content
