#pragma once
#include <concepts>
#include <functional>
#include <string>
#include <string_view>

// Says what went wrong, and where, in one line. The game then goes on in the harmless way:
//
//   LogWarning("missions.tsv has no mission ", missionId, "; claim ignored");

namespace engine {

enum class LogLevel { Info, Warning, Error };

namespace detail {

inline void AppendLogPart(std::string& line, std::string_view text) {
    line += text;
}
template <class Number>
requires std::integral<Number> || std::floating_point<Number>
void AppendLogPart(std::string& line, Number value) {
    if constexpr (std::same_as<Number, bool>)
        line += value ? "true" : "false";
    else
        line += std::to_string(value);
}
void WriteLog(LogLevel level, const std::string& line);

template <class... Parts>
void Log(LogLevel level, const Parts&... parts) {
    std::string line;
    (AppendLogPart(line, parts), ...);
    WriteLog(level, line);
}

} // namespace detail

template <class... Parts>
void LogInfo(const Parts&... parts) {
    detail::Log(LogLevel::Info, parts...);
}
template <class... Parts>
void LogWarning(const Parts&... parts) {
    detail::Log(LogLevel::Warning, parts...);
}
template <class... Parts>
void LogError(const Parts&... parts) {
    detail::Log(LogLevel::Error, parts...);
}

// Where lines go instead of standard error, one at a time and from any thread; an empty sink brings standard
// error back. A sink must not log.
using LogSink = std::function<void(LogLevel, const std::string& line)>;
void SetLogSink(LogSink sink);

} // namespace engine
