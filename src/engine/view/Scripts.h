#pragma once

namespace engine {

// Hebrew and Arabic. Numbers in them run from left to right.
inline bool RunsToTheLeft(char32_t code) {
    const bool isDigit = (code >= 0x660 && code < 0x66A) || (code >= 0x6F0 && code < 0x6FA);
    return (code >= 0x590 && code < 0x900 && !isDigit) || (code >= 0xFB1D && code < 0xFE00) ||
        (code >= 0xFE70 && code < 0xFEFF);
}

} // namespace engine
