#pragma once
#include <optional>
#include <string>
#include <string_view>

namespace engine {

std::optional<std::string> ReadFile(const std::string& path);

// Written aside and renamed, so that whoever reads the path finds the old content or the new one, never
// half of it, even if the game is killed meanwhile. Makes missing folders. Logs and returns false if the
// disk refuses.
bool ReplaceFile(const std::string& path, const std::string& content);

// Whether it names something directly in a folder, and never leads out of it. What is downloaded may name
// anything.
bool IsFileName(std::string_view name);

std::string ToLower(std::string path); // letters of English only

} // namespace engine
