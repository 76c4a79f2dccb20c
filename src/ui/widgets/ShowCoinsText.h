#pragma once
#include "engine/core/Component.h"

#include <cstdint>

namespace engine {
class Text;
} // namespace engine

struct CoinTextTickEvent;
struct CreditsChangeEvent;

// The player's credits. Payments show at once; gains wait for whoever presents them, and then count.
class ShowCoinsText : public engine::Component {
    COMPONENT(ShowCoinsText, engine::Component)
public:
    void OnStart() override;

private:
    void OnCoinTextTick(const CoinTextTickEvent& event);
    void OnCreditsChange(const CreditsChangeEvent& event);
    void ShowCredits();
    void Write(std::uint64_t credits);

    engine::Ref<engine::Text> _creditsText;
    engine::Ref<engine::Node> _collectEffectObject; // optional
    float _effectDelay = 1.5f;                      // seconds

    std::uint64_t _lastCoins = 0; // towards which it counts
    std::uint64_t _textNum = 0;   // that it shows
    engine::StepHandle _count, _effect;
};
