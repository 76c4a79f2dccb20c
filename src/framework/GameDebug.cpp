#include "framework/GameDebug.h"

#include <execinfo.h>

#include <cstdlib>
#include <iterator>
#include <memory>
#include <string>

void GameDebug::LogStackTrace() {
    void* frames[64];
    const int count = backtrace(frames, std::size(frames));
    const std::unique_ptr<char*, decltype(&std::free)> names(backtrace_symbols(frames, count), std::free);
    std::string trace = "called from";
    for (int i = 1; names && i < count; ++i)
        trace += std::string("\n  ") + names.get()[i];
    engine::LogError(trace);
}
