#pragma once
#include "engine/core/Component.h"
#include "engine/core/Event.h"

namespace engine {
class Animator;
}

// A piggy bank on the screen of whoever buys it. Its clips tell how far it is with falling apart.
class PiggyBankAnim : public engine::Component {
    COMPONENT(PiggyBankAnim, engine::Component)
public:
    enum class State { Idle, ReadyToBreak, Broken };
    void Show(State state);
    float SecondsLeft() const; // of the clip that plays

    engine::Event<> onPanelPop; // the credits are free
    engine::Event<> onBreakEnd;

    // Called by the clips.
    void PlayPiggyBankFakeOpenSound();
    void OnPiggyBankBreak();
    void OnPanelPop() { onPanelPop.Raise(); }
    void OnBreakEnd() { onBreakEnd.Raise(); }

private:
    engine::Ref<engine::Animator> _animator;
};
