#pragma once
#include <cstdint>
#include <ctime>

namespace engine {

// Milliseconds since the computer was started, also those for which it slept. Nobody can set them.
inline std::int64_t SinceBoot() {
    timespec time{};
    clock_gettime(CLOCK_BOOTTIME, &time);
    return std::int64_t{time.tv_sec} * 1000 + time.tv_nsec / 1'000'000;
}

} // namespace engine
