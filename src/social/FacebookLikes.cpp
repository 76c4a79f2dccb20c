#include "social/FacebookLikes.h"

#include "engine/core/World.h"
#include "net/ServerConfig.h"

void FacebookLikes::JumpToFacebookPage() {
    engine::World::Current().application.onOpenPage.Raise(ServerConfig::FacebookUrl());
}
