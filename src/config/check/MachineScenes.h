#pragma once
#include <functional>
#include <string>

namespace content {

class Tables;

// Somebody has made every template, picture, clip and sound that the scene of a machine names in its
// settings. The caller knows which files there are, by their resource paths.
void CheckMachineScene(
    const std::function<bool(const std::string& path)>& exists, const std::string& sheet, Tables& tables);

} // namespace content
