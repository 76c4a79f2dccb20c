#include "engine/core/Content.h"

#include "engine/core/Bundle.h"
#include "engine/core/Files.h"
#include "engine/core/Log.h"

#include <algorithm>

namespace engine {

Content::Reader Content::Folder(std::string folder) {
    return [folder = std::move(folder)](const std::string& path) { return ReadFile(folder + "/" + path); };
}

Content::Reader Content::From(std::shared_ptr<const Bundle> bundle) {
    return [bundle = std::move(bundle)](const std::string& path) -> std::optional<std::string> {
        return bundle ? bundle->Read(path) : std::nullopt;
    };
}

void Content::SetReader(Reader value) {
    _reader = std::move(value);
    _readerVersion = ++_version;
    _changed.clear();
    _loaded.clear();
}

void Content::Forget(const std::vector<std::string>& paths) {
    const int before = _version++;
    for (const std::string& path : paths)
        _changed[path] = _version;
    const auto hasChanged = [&](const std::string& path) { return HasChanged(path, before); };
    std::size_t count = 0;
    do { // a part of a part may have changed
        count = _loaded.size();
        std::erase_if(_loaded, [&](const auto& item) {
            const std::string& path = item.first.second;
            if (!hasChanged(path) && std::ranges::none_of(item.second.parts, hasChanged))
                return false;
            _changed[path] = _version;
            return true;
        });
    } while (_loaded.size() < count);
}

bool Content::HasChanged(const std::string& path, int since) const {
    const auto found = _changed.find(path);
    return _readerVersion > since || (found != _changed.end() && found->second > since);
}

std::shared_ptr<const void> Content::Load(const Key& key, Parser* parse, bool isNeeded) {
    const std::string& path = key.second;
    if (_parsed)
        _parsed->parts.insert(path);
    const auto [place, isNew] =
        _loaded.try_emplace(key); // so that a template inside itself counts as missing
    File& file = place->second;
    if (isNew) {
        if (const std::optional<std::string> text = _reader(path)) {
            File* const outer = std::exchange(_parsed, &file);
            file.content = parse(path, *text, *this);
            _parsed = outer;
        } else if (isNeeded) {
            Report(path + ": there is no such file");
        }
    }
    file.lastUse = ++_uses;
    return file.content;
}

void Content::Report(const std::string& problem) {
    LogWarning(problem);
    _problems.push_back(problem);
}

} // namespace engine
