#include "machine/bonus_views/PrizeEffects.h"

#include "engine/core/Node.h"
#include "ui/audio/AudioManager.h"
#include "ui/effects/ScreenShake.h"

using namespace engine;

COMPONENT_TYPE(PrizeEffects, FIELD(_effects), FIELD(_shake))

namespace {

constexpr float kGreatPrize = 50; // it shakes the picture, too
constexpr ShakeStrength kShake{.delta = 0.0018f, .time = 0.7f};

// What a prize adds to its own sound. The lowest has the first effect, and so on.
struct PrizeTier {
    float ratio;
    AudioType sound;
};
constexpr PrizeTier kPrizeTiers[] = {
    {0, AudioType::None},
    {10, AudioType::NormalHighWin},
    {kGreatPrize, AudioType::WinRingBig},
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
    if (ratio >= kGreatPrize)
        _shake->StartShake(kShake);
}
