#pragma once
#include "engine/core/Component.h"

#include <cstdint>

class CoreSmallGameBase;
class PuzzleMachine;

// The screen of a bonus game. It is made when its machine opens, and waits until a spin starts the game.
class BonusView : public engine::Component {
    COMPONENT(BonusView, engine::Component)
public:
    virtual void Init(PuzzleMachine&) {} // when the machine opens; OnCreate comes when it is first shown

    // The whole game, at the normalised bet. It ends when the view has hidden itself and, unless the stage of
    // the game does so, has paid the prize. It runs on the machine, so that it may wait while the view is
    // still hidden. A game that turns the machine's own reels leaves their last spin as the machine's result.
    //
    // ReSpinRatio consists of the machine's respins. Its view is played at the stage of each spin, beside the
    // round, and once more before each respin, which waits for it (MachineState::SmallGameBehind). It pays
    // what respins win.
    virtual engine::Step
    Play(CoreSmallGameBase* core, std::uint64_t bet, engine::Ref<PuzzleMachine> machine) = 0;
};
