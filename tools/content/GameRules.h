#pragma once
#include "tools/content/Table.h"

namespace content {

// The rules that the game itself applies to its tables when it loads them, and those that concern several
// tables, which are listed at the end of the source file.
void ApplyGameRules(const Table& table);

} // namespace content
