#pragma once
#include "engine/core/Event.h"
#include "engine/view/TouchTarget.h"
#include "tables/SystemType.h"

namespace engine {
class Animator;
class Text;
} // namespace engine

// The lock over the entrance of a feature that isn't open yet. Touched, it tells when it will be.
class SystemEntranceLockView : public engine::TouchTarget {
    COMPONENT(SystemEntranceLockView, engine::TouchTarget)
public:
    void Init(SystemType type);
    void Unlock(); // breaks

    void OnClick() override;
    void OnFrame() override;

    engine::Event<> onUnlocked; // it is broken

private:
    void OnUnlocked() { onUnlocked.Raise(); }

    engine::Ref<engine::Text> LockTips, LockSimpleTips;
    engine::Ref<engine::Node> TipsInformation;
    engine::Ref<engine::Animator> _animator;
};
