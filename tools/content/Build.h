#pragma once
#include "tools/content/Assets.h"

namespace content {

// Packs all content into the folder, as far as it has changed:
//
//   resources.bundle                        what the application has built in
//   packaged/gamesetting_excel              a workbook, encrypted
//   server/                                 what players download; docs/content.md has the addresses
//
// Mistakes in the content are told, and all else is packed.
void Build(const Folders& folders, const std::string& out, std::vector<std::string>& problems);

} // namespace content
