/*
 * Answers a CollectingCoinsEffectEvent with a sound, a tick event for the credits and a shower of
 * coins. Each coin is a step of its own that waits its turn, flies along a curve from _from to the
 * target, destroys itself and makes the target swell for a moment.
 */
#include "ui/effects/MapEffect.h"

#include "engine/animation/Tween.h"
#include "engine/core/Node.h"
#include "events/CreditsEvents.h"
#include "framework/TovrelEventManager.h"
#include "framework/UIUtility.h"
#include "ui/audio/AudioManager.h"
#include "utility/RandomUtility.h"

using namespace engine;

COMPONENT_TYPE(MapEffect, FIELD(_from), FIELD(to), FIELD(_coinTemplate))

namespace {

constexpr int kCoins = 24;
constexpr float kDelay = 0.03f, kFlight = 0.6f; // seconds between two coins, and of each
constexpr float kCount = 2;                     // seconds for which the credits count

float Scatter(int range) {
    return static_cast<float>(RandomUtility::RandomRangeWithoutRandomGenerator(-range, range));
}

} // namespace

void MapEffect::OnStart() {
    TovrelEventManager::instance().AddListener(this, &MapEffect::OnCollectingCoins);
}

void MapEffect::OnCollectingCoins(const CollectingCoinsEffectEvent& event) {
    AudioManager::PlaySound(AudioType::HourlyBonusCreditsRollUp);
    // Raised before the first coin flies; its time covers one flight and the count, 2.6 seconds.
    // The last coin leaves after 0.69 seconds and lands at about 1.29.
    TovrelEventManager::instance().Raise(CoinTextTickEvent{kFlight + kCount, event.TargetCredits});
    for (int i = 0; i < kCoins; ++i)
        Start(Fly(kDelay * static_cast<float>(i)));
}

Step MapEffect::Fly(float delay) {
    co_await Seconds(delay);
    Node* coin = UIUtility::CreateObj(_coinTemplate, &GetNode());
    // Read after the delay, so each coin uses the places that both nodes have when it leaves.
    const Vec2 from = _from->WorldPosition() + Vec2{Scatter(160), Scatter(30)}, end = to->WorldPosition();
    // Always 260 in y, but to either side in x, so the coins fan out.
    const Vec2 side{Scatter(240), 260};
    const Path path = Path::Bezier({from, (from + end) * 0.5f + side, end});
    coin->SetWorldPosition(from);
    co_await MoveAlong(coin, path, kFlight, Ease::InQuad);
    coin->Destroy();
    to->SetScale({1.2f, 1.2f, 1});
    co_await ScaleTo(to, {1, 1, 1}, 0.12f);
}
