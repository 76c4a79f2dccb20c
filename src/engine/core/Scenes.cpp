#include "engine/core/Scenes.h"

#include "engine/core/Template.h"
#include "engine/core/World.h"
#include "engine/view/Graphic.h"
#include "engine/view/PictureLoad.h"

#include <set>

namespace engine {
namespace {

// Counted in bytes rather than measured, so that a script sees the same frames on every computer. Both
// ways through a file together take about a millisecond.
constexpr std::size_t kBytesPerFrame = 32 * 1024;

std::string PathOf(const std::string& name) {
    return "Scenes/" + name + ".json";
}

} // namespace

Scenes::Scenes() = default;
Scenes::~Scenes() = default;

void Scenes::Open(const std::string& name) {
    _next = name;
    _files.clear();
    _searched = _parsed = 0;
    _pictureShare.reset();
}

void Scenes::Load(const std::string& name) {
    Open(name);
    _files.push_back({PathOf(name)});
}

float Scenes::Progress() const {
    const float read = _files.empty() ? 0 : static_cast<float>(_searched + _parsed) / (2 * _files.size());
    return World::Current().screen.IsOpen() ? (read + _pictureShare.value_or(0)) / 2 : read;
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
            if (LoadPictures())
                Replace();
            return;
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

// Without a window nobody waits for pictures, and a script sees the same frames each time.
bool Scenes::LoadPictures() {
    World& world = World::Current();
    const auto scene = world.content.Load<Template>(PathOf(_next));
    if (_files.empty() || !scene || !world.screen.IsOpen())
        return true;
    if (!_pictureShare) {
        std::vector<Graphic*> graphics;
        scene->Root().GetAllBelow(graphics);
        std::set<std::string> names;
        for (const Graphic* graphic : graphics) {
            for (const std::string& name : graphic->Pictures())
                names.insert(name);
        }
        names.erase("");
        _pictures = std::make_unique<PictureLoad>(std::vector(names.begin(), names.end()));
    }
    _pictureShare = _pictures->Progress();
    return _pictureShare == 1;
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
