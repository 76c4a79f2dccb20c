#pragma once
#include <cstdint>
#include <map>
#include <string>
#include <variant>

namespace engine {

// Small values by key that outlast the run, such as settings and what belongs to the device. Each change
// is in the file when its call returns. A value of another type counts as missing.
class Preferences {
public:
    // Until a file is opened the values live in memory only. A damaged file counts as empty.
    void Open(const std::string& file);

    void SetText(const std::string& key, std::string value) { Set(key, std::move(value)); }
    void SetInteger(const std::string& key, std::int64_t value) { Set(key, value); }
    void SetNumber(const std::string& key, double value) { Set(key, value); }
    void Remove(const std::string& key);

    bool Has(const std::string& key) const { return _values.contains(key); }
    std::string Text(const std::string& key, const std::string& otherwise = {}) const;
    std::int64_t Integer(const std::string& key, std::int64_t otherwise = 0) const;
    double Number(const std::string& key, double otherwise = 0) const;

private:
    using Value = std::variant<std::string, std::int64_t, double>;

    void Set(const std::string& key, Value value);
    void Save() const;

    std::string _file;
    std::map<std::string, Value> _values;
};

} // namespace engine
