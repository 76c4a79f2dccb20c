#include "engine/core/Content.h"

#include "engine/core/Bundle.h"
#include "engine/core/Files.h"
#include "engine/core/Log.h"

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
    ++_version;
    _loaded.clear();
}

void Content::Report(const std::string& problem) {
    LogWarning(problem);
    _problems.push_back(problem);
}

} // namespace engine
