#pragma once
#include "config/check/Table.h"

namespace content {

// Rules between tables. They are listed at the end of the source file.
void ApplyGameRules(const Table& table);

} // namespace content
