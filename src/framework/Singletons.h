#pragma once

// What the shared instances of all kinds have in common: their end.
namespace Singletons {

// Ends them, newest first. Those that are asked for afterwards are made anew: a test begins with it and so
// has a new game. The program calls it while its world still exists.
void Reset();

void AtReset(void (*end)()); // once, at the next one

} // namespace Singletons
