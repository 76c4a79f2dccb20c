/*
 * Keeps end functions on a stack; each is popped before its call, so that it can register another.
 */
#include "framework/Singletons.h"

#include <vector>

namespace {

std::vector<void (*)()> ends;

} // namespace

void Singletons::Reset() {
    while (!ends.empty()) { // an end may make others
        const auto end = ends.back();
        ends.pop_back();
        end();
    }
}

void Singletons::AtReset(void (*end)()) {
    ends.push_back(end);
}
