#include "engine/core/Log.h"

#include <cstdio>
#include <mutex>

namespace engine {
namespace {

// Never destroyed: objects with static lifetime still log while the program ends.
struct Output {
    std::mutex mutex;
    LogSink sink;
};
Output& TheOutput() {
    static Output& output = *new Output;
    return output;
}

} // namespace

void detail::WriteLog(LogLevel level, const std::string& line) {
    constexpr const char* kNames[] = {"info", "warning", "error"};
    Output& output = TheOutput();
    const std::lock_guard lock(output.mutex);
    if (output.sink)
        output.sink(level, line);
    else
        std::fprintf(stderr, "%s: %s\n", kNames[static_cast<int>(level)], line.c_str());
}

void SetLogSink(LogSink sink) {
    Output& output = TheOutput();
    const std::lock_guard lock(output.mutex);
    output.sink = std::move(sink);
}

} // namespace engine
