#pragma once
#include <memory>
#include <string>

namespace engine {
class Content;
}

// A text that comes with the content, such as the seeds of a machine.
struct TextAsset {
    static constexpr const char* kExtension = ".txt";
    static std::shared_ptr<const TextAsset>
    Parse(const std::string&, const std::string& text, engine::Content&) {
        return std::make_shared<const TextAsset>(TextAsset{text});
    }

    std::string text;
};
