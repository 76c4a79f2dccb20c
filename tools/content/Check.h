#pragma once
#include "tools/content/Assets.h"

namespace content {

// Names every mistake in the content, by file and place.
std::vector<std::string> Check(const Folders& folders);

} // namespace content
