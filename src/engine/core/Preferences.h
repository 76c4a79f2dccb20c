#pragma once
#include <map>
#include <string>

namespace engine {

// Short texts by key that outlast the run, such as what belongs to the device. Each change is in the file
// when its call returns.
class Preferences {
public:
    // Until a file is opened the texts live in memory only. A damaged file counts as empty.
    void Open(const std::string& file);

    void SetText(const std::string& key, const std::string& text);
    void Remove(const std::string& key);

    bool Has(const std::string& key) const { return _texts.contains(key); }
    std::string Text(const std::string& key) const; // empty if there is none

private:
    void Save() const;

    std::string _file;
    std::map<std::string, std::string> _texts;
};

} // namespace engine
