#include "machine/presentation/SymbolFlyEffectController.h"

#include "core/spin/BasicConfig.h"
#include "engine/animation/Tween.h"
#include "engine/core/Node.h"
#include "machine/MachineController.h"
#include "machine/presentation/PuzzleEffectConfig.h"
#include "ui/audio/AudioManager.h"

using namespace engine;

COMPONENT_TYPE(SymbolFlyEffectController)

namespace {

constexpr float kFlyTime = 0.8f, kShowArrival = 0.5f; // seconds

} // namespace

Step SymbolFlyEffectController::PlayFlyEffect(std::vector<Vec2> symbols) {
    const std::string& name = MachineController::Instance().BasicConfig().FreeSpinSymbolFlyEffect;
    if (name.empty() || symbols.empty())
        co_return;
    while (_flyEffects.size() < symbols.size()) {
        Node* effect = PuzzleEffectConfig::Create(&GetNode(), "Effect/Prefab/" + name);
        if (!effect)
            co_return;
        _flyEffects.push_back(effect);
    }
    AudioManager::PlaySound(AudioType::ParticleFly);
    for (std::size_t i = 0; i < symbols.size(); ++i)
        Start(Fly(_flyEffects[i], symbols[i]));
    co_await Seconds(kFlyTime);
}

Step SymbolFlyEffectController::Fly(Ref<Node> effect, Vec2 start) {
    effect->SetWorldPosition(start);
    effect->SetActive(true);
    co_await MoveTo(effect, {}, kFlyTime, Ease::InQuad);
    co_await Seconds(kShowArrival);
    effect->SetActive(false);
}
