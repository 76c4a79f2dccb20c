#pragma once
#include <string>
#include <vector>

namespace content {

// Paths of all files below a folder, in alphabetical order, without what editors keep beside open files. None
// if there is no such folder.
std::vector<std::string> ListFiles(const std::string& folder);

// Changes with every edit of the file, or of any file below the folder. Looks at names, sizes and times only.
std::string Fingerprint(const std::string& path);

// Makes missing folders, leaves no half file, and throws if the disk refuses.
void WriteFile(const std::string& path, const std::string& data);

using Cells = std::vector<std::string>; // of a line of a table

// All lines, the one with the names of the columns first.
std::vector<Cells> ReadTable(const std::string& file);
std::string Join(const Cells& cells); // with the end of the line

} // namespace content
