#pragma once
#include "engine/core/Content.h"

#include <map>
#include <string>

// Content that a test writes into a map, by path. The map must outlive the reader.
inline engine::Content::Reader ReadFrom(const std::map<std::string, std::string>& files) {
    return [&files](const std::string& path) {
        const auto file = files.find(path);
        return file == files.end() ? std::nullopt : std::optional(file->second);
    };
}
