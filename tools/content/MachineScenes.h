#pragma once
#include "tools/content/Assets.h"

namespace content {

class Tables;

// Somebody has made every template, picture, clip and sound that the scene of a machine names in its
// settings.
void CheckMachineScene(const Assets& assets, const std::string& sheet, Tables& tables);

} // namespace content
