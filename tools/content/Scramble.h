#pragma once
#include "tools/content/Assets.h"

namespace content {

// Tables with columns that the schema marks as scrambled or dated are packed from a copy, made as players get
// them.
void ScrambleTables(const Folders& folders, Assets& assets, std::vector<std::string>& problems);

} // namespace content
