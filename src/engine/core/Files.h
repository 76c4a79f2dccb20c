#pragma once
#include <optional>
#include <string>

namespace engine {

std::optional<std::string> ReadFile(const std::string& path);

// Written aside and renamed, so that whoever reads the path finds the old content or the new one, never
// half of it, even if the game is killed meanwhile. Makes missing folders. Logs and returns false if the
// disk refuses.
bool ReplaceFile(const std::string& path, const std::string& content);

} // namespace engine
