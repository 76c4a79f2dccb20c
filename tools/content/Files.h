#pragma once
#include <optional>
#include <string>
#include <vector>

namespace content {

// Paths of all files below a folder, in alphabetical order; none if there is no such folder.
std::vector<std::string> ListFiles(const std::string& folder);

// Changes with every edit of the file, or of any file below the folder. Looks at names, sizes and times only.
std::string Fingerprint(const std::string& path);

std::optional<std::string> ReadFile(const std::string& path);

// The file changes all at once or, if the program is interrupted, not at all.
void WriteFile(const std::string& path, const std::string& data);

std::string ToLower(std::string text);

} // namespace content
