#pragma once
#include "tools/content/Assets.h"

namespace content {

// Packs all content into the folder, as far as it has changed:
//
//   resources.bundle                        what the application has built in
//   packaged/gamesetting_excel              a workbook, encrypted
//   server/                                 what players download; docs/content.md has the addresses
//
// After a mistake in a table or in the list of files, which is told, nothing is packed, and what was stays.
// The game lives with those in views.
void Build(const Folders& folders, const std::string& out, std::vector<std::string>& problems);

// Packs what a new game begins with, so that it can start while Build makes the rest. Until that is there,
// the folder server/ has a file "unfinished", and downloads are slow.
void BuildFirst(const Folders& folders, const std::string& out);
bool HasFirst(const std::string& out); // and Build has not come to its end since

} // namespace content
