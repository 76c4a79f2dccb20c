#include "engine/core/Preferences.h"

#include "engine/core/Files.h"
#include "engine/core/Json.h"
#include "engine/core/Log.h"

namespace engine {

void Preferences::Open(const std::string& file) {
    _file = file;
    _texts.clear();
    const std::optional<std::string> content = ReadFile(file);
    if (!content)
        return; // the first run
    try {
        const Json json = Json::parse(*content);
        for (const auto& [key, value] : json.items()) {
            if (value.is_string())
                _texts[key] = value.get<std::string>();
        }
    } catch (const std::exception& error) {
        LogWarning(file, " is damaged and counts as empty: ", error.what());
    }
}

void Preferences::SetText(const std::string& key, const std::string& text) {
    if (Has(key) && Text(key) == text)
        return;
    _texts[key] = text;
    Save();
}

void Preferences::Remove(const std::string& key) {
    if (_texts.erase(key))
        Save();
}

std::string Preferences::Text(const std::string& key) const {
    const auto found = _texts.find(key);
    return found == _texts.end() ? "" : found->second;
}

void Preferences::Save() const {
    // Text that is not UTF-8 is mended rather than refused.
    if (!_file.empty())
        ReplaceFile(
            _file,
            Json(_texts).dump(2, ' ', false, Json::error_handler_t::replace) + "\n",
            /*sync=*/true);
}

} // namespace engine
