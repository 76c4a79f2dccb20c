#pragma once
#include "config/check/Table.h"

namespace content {

// What the code relies on beyond the schema. Rules are listed at the end of the source file.
void ApplyRules(const Table& table);

} // namespace content
