#include "machine/bonus_views/PrizeEffects.h"

#include "engine/core/Node.h"
#include "shell/audio/AudioManager.h"

using namespace engine;

COMPONENT_TYPE(PrizeEffects, FIELD(_effects))

namespace {

// What a prize adds to its own sound. The lowest has the first effect, and so on.
struct PrizeTier {
    float ratio;
    AudioType sound;
};
constexpr PrizeTier kPrizeTiers[] = {
    {0, AudioType::None},
    {10, AudioType::NormalHighWin},
    {50, AudioType::WinRingBig},
};

} // namespace

void PrizeEffects::Celebrate(float ratio, const Node& found) {
    for (std::size_t tier = 0; tier < std::size(kPrizeTiers) && ratio >= kPrizeTiers[tier].ratio; ++tier) {
        AudioManager::PlaySound(kPrizeTiers[tier].sound);
        Node& effect = *_effects[tier];
        effect.SetActive(false);
        effect.SetWorldPosition(found.WorldPosition());
        effect.SetActive(true);
    }
}
