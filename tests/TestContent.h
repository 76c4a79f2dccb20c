#pragma once
#include "engine/core/Bundle.h"
#include "engine/core/Content.h"

#include <filesystem>
#include <map>
#include <string>

// Content that a test writes into a map, by path. The map must outlive the reader.
inline engine::Content::Reader ReadFrom(const std::map<std::string, std::string>& files) {
    return [&files](const std::string& path) {
        const auto file = files.find(path);
        return file == files.end() ? std::nullopt : std::optional(file->second);
    };
}

// What is built into the game, with the newest download of a machine.
inline engine::Content::Reader ReadMachine(const std::string& machine) {
    using engine::Bundle, engine::Content;
    const std::filesystem::path versions = BUILD_FOLDER "/content/server/machines/Android/" + machine;
    std::filesystem::path newest;
    if (std::filesystem::exists(versions)) {
        for (const auto& version : std::filesystem::directory_iterator(versions))
            newest = std::max(newest, version.path());
    }
    const auto own = Content::From(newest.empty() ? nullptr : Bundle::Open(newest / machine));
    const auto builtIn = Content::From(Bundle::Open(BUILD_FOLDER "/content/resources.bundle"));
    return [own, builtIn](const std::string& path) {
        auto file = own(path);
        return file ? file : builtIn(path);
    };
}
