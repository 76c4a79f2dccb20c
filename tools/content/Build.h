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

} // namespace content
