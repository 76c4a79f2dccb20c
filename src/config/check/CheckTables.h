#pragma once
#include "config/check/Table.h"

namespace content {

// Tells every mistake in these tables: cells that don't read, references that lead nowhere, and whatever the
// game cannot rely on. Machines are opened; the current world must have the same content.
void CheckTables(const std::vector<std::string>& names, Tables& all);

// Those that each workbook tells by itself.
void CheckTablesAlone(const std::vector<std::string>& names, Tables& all);

} // namespace content
