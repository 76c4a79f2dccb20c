#include "framework/PlaySymbolEffect.h"

#include "engine/animation/Skeleton.h"
#include "engine/core/Node.h"

using namespace engine;

COMPONENT_TYPE(PlaySymbolEffect)

void PlaySymbolEffect::OnEnable() {
    Skeleton* skeleton = GetNode().Get<Skeleton>();
    if (skeleton && !skeleton->Clips().empty())
        skeleton->Play(skeleton->Clips().front().name, true);
}
