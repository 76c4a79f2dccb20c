#include "engine/core/Preferences.h"

#include "engine/core/Files.h"
#include "engine/core/Json.h"
#include "engine/core/Log.h"

namespace engine {
namespace {

template <class T, class Values>
T Find(const Values& values, const std::string& key, const T& otherwise) {
    const auto found = values.find(key);
    const T* value = found == values.end() ? nullptr : std::get_if<T>(&found->second);
    return value ? *value : otherwise;
}

} // namespace

void Preferences::Open(const std::string& file) {
    _file = file;
    _values.clear();
    const std::optional<std::string> content = ReadFile(file);
    if (!content)
        return; // the first run
    try {
        const Json json = Json::parse(*content);
        for (const auto& [key, value] : json.items()) {
            if (value.is_string())
                _values[key] = value.get<std::string>();
            else if (value.is_number_integer())
                _values[key] = value.get<std::int64_t>();
            else if (value.is_number())
                _values[key] = value.get<double>();
        }
    } catch (const std::exception& error) {
        _values.clear();
        LogWarning(file, " is damaged and counts as empty: ", error.what());
    }
}

void Preferences::Remove(const std::string& key) {
    if (_values.erase(key))
        Save();
}

void Preferences::Set(const std::string& key, Value value) {
    const auto found = _values.find(key);
    if (found != _values.end() && found->second == value)
        return;
    _values[key] = std::move(value);
    Save();
}

void Preferences::Save() const {
    if (_file.empty())
        return;
    Json json = Json::object();
    for (const auto& [key, value] : _values)
        std::visit([&, &key = key](const auto& plain) { json[key] = plain; }, value);
    // Text that is not UTF-8 is mended rather than refused.
    ReplaceFile(_file, json.dump(2, ' ', false, Json::error_handler_t::replace) + "\n", /*sync=*/true);
}

std::string Preferences::Text(const std::string& key, const std::string& otherwise) const {
    return Find(_values, key, otherwise);
}

std::int64_t Preferences::Integer(const std::string& key, std::int64_t otherwise) const {
    return Find(_values, key, otherwise);
}

double Preferences::Number(const std::string& key, double otherwise) const {
    return Find(_values, key, otherwise);
}

} // namespace engine
