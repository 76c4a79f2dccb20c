#pragma once
#include <optional>
#include <string>

// Changes to files that never take another's place. What the disk refuses is logged and counts as not done.
namespace FileHelper {

bool CopyFile(const std::string& oldPath, const std::string& newPath);
bool RenameFile(const std::string& oldpath, const std::string& newpath);
std::string CreateFolder(const std::string& path, const std::string& FolderName); // returns its path
std::optional<std::string> ReadFromStreamingAsset(const std::string& path); // a file that ships with the game

} // namespace FileHelper
