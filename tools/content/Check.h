#pragma once
#include "tools/content/Assets.h"

namespace content {

// Names every mistake in the content, by file and place.
std::vector<std::string> Check(const Folders& folders);

// The part about tables.
std::vector<std::string> CheckTables(const Folders& folders, const Assets& assets);

} // namespace content
