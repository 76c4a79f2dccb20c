#include "machine/bonus_views/PuzzleDoubleDicesParticle.h"

#include "engine/core/Node.h"
#include "engine/particles/ParticleSystem.h"

using namespace engine;

COMPONENT_TYPE(
    PuzzleDoubleDicesParticle,
    FIELD(_titleFireObject),
    FIELD(_tableFireObject),
    FIELD(_circleFireParticles),
    FIELD(_titleParticlePlayTimes),
    FIELD(_tableParticlePlayTimes),
    FIELD(_maxRollTimes),
    FIELD(_flameSize))

namespace {

// At the last throw that counts. Longer games go on in the same way.
constexpr float kGrowth = 2, kNarrowing = 6.0f / 14;

} // namespace

void PuzzleDoubleDicesParticle::UpdateParticle(int rolls) {
    _titleFireObject->SetActive(rolls >= _titleParticlePlayTimes);
    _tableFireObject->SetActive(rolls >= _tableParticlePlayTimes);
    const float share = static_cast<float>(std::max(rolls - _tableParticlePlayTimes, 0)) /
        static_cast<float>(_maxRollTimes - _tableParticlePlayTimes);
    const float radius = std::max(1 - kNarrowing * share, 0.0f); // the longest games end in one blaze
    _tableFireObject->SetScale({radius, radius, 1});
    for (const auto& fire : _circleFireParticles)
        fire->size = _flameSize * (1 + kGrowth * share);
}
