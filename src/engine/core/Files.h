#pragma once
#include <optional>
#include <string>
#include <string_view>

namespace engine {

std::optional<std::string> ReadFile(const std::string& path);

// Written aside and renamed, so that whoever reads the path finds the old content or the new one, never
// half of it, even if the game is killed meanwhile; with sync, which waits for the disk, even if the power
// fails. Makes missing folders. Logs and returns false if the disk refuses.
bool ReplaceFile(const std::string& path, const std::string& content, bool sync = false);

// Written in place, which is a hundred times as fast, since the disk has nothing to find and nothing to free.
// Whoever reads it after a kill may find half of it. A longer file keeps its length, with line breaks at its
// end. Logs and returns false if the disk refuses.
bool OverwriteFile(const std::string& path, std::string content);

// Waits until the file is on the disk, where a power cut leaves it as it is. One that is gone needs nothing.
void SyncFile(const std::string& path);

// Whether it names something directly in a folder, and never leads out of it. What is downloaded may name
// anything.
bool IsFileName(std::string_view name);

std::string ToLower(std::string path); // letters of English only

} // namespace engine
