#include "engine/core/Scenes.h"

#include "engine/core/Template.h"
#include "engine/core/World.h"

namespace engine {
namespace {

// Counted in bytes rather than measured, so that a script sees the same frames on every computer. Both
// ways through a file together take about a millisecond.
constexpr std::size_t kBytesPerFrame = 32 * 1024;

std::string PathOf(const std::string& name) {
    return "Scenes/" + name + ".json";
}

} // namespace

void Scenes::Open(const std::string& name) {
    _next = name;
    _files.clear();
    _searched = _parsed = 0;
}

void Scenes::Load(const std::string& name) {
    Open(name);
    _files.push_back({PathOf(name)});
}

float Scenes::Progress() const {
    return _files.empty() ? 0 : static_cast<float>(_searched + _parsed) / (2 * _files.size());
}

void Scenes::Update() {
    if (!IsLoading())
        return;
    Content& content = World::Current().content;
    for (std::size_t bytes = 0; bytes < kBytesPerFrame;) {
        if (_searched < _files.size()) {
            Search(_searched);
            bytes += _files[_searched++].size;
        } else if (_parsed < _files.size()) {
            const File& file = _files[_files.size() - ++_parsed];
            content.Load<Template>(file.path);
            bytes += file.size;
        } else {
            return Replace();
        }
    }
}

void Scenes::Search(std::size_t file) {
    const std::optional<std::string> text = World::Current().content.Read(_files[file].path);
    if (!text)
        return; // reported when it is loaded
    _files[file].size = text->size();
    for (const std::string& path : FindIncludes(*text)) {
        if (std::none_of(_files.begin(), _files.end(), [&](const File& known) { return known.path == path; }))
            _files.push_back({path});
    }
}

void Scenes::Replace() {
    const std::string name = std::exchange(_next, "");
    World& world = World::Current();
    const auto scene = world.content.Load<Template>(PathOf(name));
    if (!scene)
        return;
    world.ClearScene();
    _name = name;
    scene->Root().Clone();
}

} // namespace engine
