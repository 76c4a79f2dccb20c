#pragma once
#include "tools/content/Assets.h"

namespace content {

struct BundleList;

// What is still missing of machines that are there only in part, by the file where it belongs. Other checks
// name what their tables and views ask for.
std::vector<std::string>
FindMissingParts(const Folders& folders, const Assets& assets, const BundleList& bundles);

} // namespace content
