#include "engine/core/Scenes.h"

#include "engine/animation/AnimationFile.h"
#include "engine/core/Template.h"
#include "engine/core/World.h"
#include "engine/view/PictureLoad.h"

namespace engine {
namespace {

// Counted in bytes rather than measured, so that a script sees the same frames on every computer. Searched
// and parsed, that much takes about a millisecond.
constexpr std::size_t kBytesPerFrame = 32'000;

// Pictures take most of the time.
constexpr float kShareOfFiles = 0.2f;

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
    _nextPictures = nullptr;
    _usesBefore = World::Current().content.Uses();
    _progress = 0;
}

void Scenes::Load(const std::string& name) {
    Open(name);
    _files.push_back({PathOf(name)});
}

void Scenes::Update() {
    if (!IsLoading())
        return;
    if (_parsed < _files.size())
        return ReadFiles();
    World& world = World::Current();
    // Where nobody looks, pictures are loaded only for those who ask for them.
    if (!_files.empty() && !_nextPictures && world.screen.IsOpen()) {
        if (const auto scene = world.content.Load<Template>(PathOf(_next)))
            _nextPictures = std::make_unique<PictureLoad>(FindPictures(scene->Root()));
    }
    const float pictures = _nextPictures ? _nextPictures->Progress() : 1;
    _progress = kShareOfFiles + (1 - kShareOfFiles) * pictures;
    if (pictures == 1)
        Replace();
}

void Scenes::ReadFiles() {
    Content& content = World::Current().content;
    for (std::size_t bytes = 0; bytes < kBytesPerFrame && _parsed < _files.size();) {
        if (_searched < _files.size()) {
            Search(_searched);
            bytes += _files[_searched++].size;
        } else {
            const File& file = _files[_files.size() - ++_parsed];
            content.Load<Template>(file.path);
            bytes += file.size;
        }
    }
    // More files may have been found, but nobody wants to see a bar go back.
    const float done = static_cast<float>(_searched + _parsed) / static_cast<float>(2 * _files.size());
    _progress = std::max(_progress, kShareOfFiles * done);
}

void Scenes::Search(std::size_t file) {
    const std::optional<std::string> text = World::Current().content.Read(_files[file].path);
    if (!text)
        return; // reported when it is loaded
    _files[file].size = text->size();
    for (const std::string& path : FindIncludes(*text)) {
        if (std::ranges::find(_files, path, &File::path) == _files.end())
            _files.push_back({path});
    }
}

void Scenes::Replace() {
    World& world = World::Current();
    // Either scene may ask for another while it goes or comes.
    const std::string name = std::exchange(_next, "");
    const std::uint64_t usesBefore = _usesBefore;
    std::unique_ptr<PictureLoad> pictures = std::move(_nextPictures);
    const auto scene = world.content.Load<Template>(PathOf(name));
    if (!scene)
        return;
    world.ClearScene();
    _name = name;
    _pictures = std::move(pictures);
    scene->Root().Clone();

    world.content.RemoveUnused<Template>(usesBefore);
    world.content.RemoveUnused<AnimationFile>(usesBefore);
    world.content.RemoveUnused<AudioClip>(usesBefore);
    world.atlas.RemoveUnused();
}

} // namespace engine
