#include "engine/view/PictureLoad.h"

#include "engine/core/Node.h"
#include "engine/core/World.h"
#include "engine/view/AtlasPages.h"
#include "engine/view/Graphic.h"

#include <SDL_thread.h>

#include <algorithm>
#include <set>

namespace engine {

std::vector<std::string> FindPictures(const Node& root) {
    std::vector<Graphic*> graphics;
    root.GetAllBelow(graphics);
    std::set<std::string> names;
    for (const Graphic* graphic : graphics) {
        for (const std::string& name : graphic->Pictures())
            names.insert(name);
    }
    names.erase("");
    return {names.begin(), names.end()};
}

struct PictureLoad::File {
    std::string name;
    Picture picture; // stays empty for a file that cannot be read; who needs it will hear of that
    std::atomic<bool> isReady = false;
};

PictureLoad::PictureLoad(std::vector<std::string> names)
    : _contentVersion(World::Current().content.Version()) {
    Atlas& atlas = World::Current().atlas;
    atlas.ForgetOldFiles();
    std::erase_if(names, [&](const std::string& name) {
        const auto loaded = atlas._entries.find(name);
        if (loaded == atlas._entries.end())
            return false;
        _kept.push_back(loaded->second.sprite);
        return true;
    });
    _files = std::vector<File>(names.size());
    for (std::size_t i = 0; i < names.size(); ++i)
        _files[i].name = std::move(names[i]);
    const std::size_t threads = std::clamp(std::thread::hardware_concurrency(), 2u, 5u) - 1;
    for (std::size_t i = 0; i < std::min(threads, _files.size()); ++i)
        _threads.emplace_back([this, read = World::Current().content.GetReader()] { Work(read); });
}

PictureLoad::~PictureLoad() {
    _next = _files.size();
}

void PictureLoad::Work(const Content::Reader& read) {
    for (std::size_t i = _next++; i < _files.size(); i = _next++) {
        File& file = _files[i];
        try {
            if (const std::optional<std::string> data = read(file.name + ".png")) {
                file.picture = ReadPicture(*data);
                Premultiply(file.picture);
            }
        } catch (const std::exception&) {
            file.picture = {};
        }
        file.isReady = true;
    }
    SDL_TLSCleanup(); // SDL keeps the text of a mistake for each thread and does not see ours end
}

float PictureLoad::Progress() {
    constexpr std::size_t kPixelsPerCall = 1'000'000; // about three milliseconds
    World& world = World::Current();
    for (std::size_t pixels = 0; pixels < kPixelsPerCall && _taken < _files.size(); ++_taken) {
        File& file = _files[_taken];
        if (!file.isReady)
            break;
        world.atlas.Pages().MakeRoom(file.picture.width, file.picture.height);
        const Picture picture = std::move(file.picture);
        pixels += picture.pixels.size();
        if (!picture.pixels.empty() && !world.content.HasChanged(file.name + ".png", _contentVersion))
            _kept.push_back(world.atlas.AddFile(file.name, picture));
    }
    return _files.empty() ? 1 : static_cast<float>(_taken) / static_cast<float>(_files.size());
}

// --- all that a view needs

ViewLoad::ViewLoad(Node& view) : _view(&view) {
    if (World::Current().screen.IsOpen())
        _pictures.emplace(FindPictures(view));
}

bool ViewLoad::IsDone() {
    constexpr std::size_t kWorkPerCall = 350'000; // about two milliseconds
    World& world = World::Current();
    AtlasPages& pages = world.atlas.Pages();
    if (!_pictures || !_view)
        return true;
    if (!_pictures->IsDone())
        return false;
    pages.MakeRoom();
    if (!_graphics) {
        std::vector<Graphic*> found;
        _view->GetAllBelow(found);
        _graphics.emplace(found.rbegin(), found.rend());
    }
    for (const std::size_t end = pages.Work() + kWorkPerCall; !_graphics->empty() && pages.Work() < end;) {
        if (Graphic* graphic = _graphics->back(); graphic && graphic->IsLive())
            world.screen.Prepare(*graphic);
        _graphics->pop_back();
    }
    return _graphics->empty();
}

} // namespace engine
