#pragma once
#include "engine/core/Content.h"
#include "engine/core/Json.h"

#include <memory>
#include <string>

// The text of an event with props, which has all of it under one key. Null if it doesn't read, or if nobody
// could play it: some mistakes would even stop the game. Each one is reported.
template <class T>
std::shared_ptr<const T>
ReadPropsText(const std::string& path, const std::string& text, const char* key, engine::Content& content) {
    const auto config = std::make_shared<T>();
    bool isSound = true;
    const auto refuse = [&](const std::string& fault) {
        content.Report(path + ": " + fault);
        isSound = false;
    };
    try {
        config->Read(nlohmann::json::parse(text).at(key));
        config->FindFaults(refuse);
    } catch (const std::exception& error) {
        refuse(error.what());
    }
    return isSound ? config : nullptr;
}
