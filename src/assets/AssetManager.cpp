#include "assets/AssetManager.h"

using engine::World;

bool AssetManager::OpenSources() {
    World& world = World::Current();
    _sources = std::make_shared<AssetSources>(world.application.contentFolder, AssetSources::LiveUpdate());
    world.content.SetReader([sources = _sources](const std::string& path) { return sources->Read(path); });
    return _sources->HasBuiltIn();
}
