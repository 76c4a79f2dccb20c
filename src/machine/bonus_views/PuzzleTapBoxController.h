#pragma once
#include "machine/bonus_views/PickGameView.h"
#include "tables/AudioType.h"

namespace engine {
class Text;
} // namespace engine

class CoreTapBox;

// Each touch shows the next prize of a CoreTapBox, whatever it hits, until there is none or all are open.
// What they have brought together multiplies the bet.
class PuzzleTapBoxController : public PickGameView {
    COMPONENT(PuzzleTapBoxController, PickGameView)
public:
    void Init(PuzzleMachine& machine) override;
    engine::Step
    Play(CoreSmallGameBase* core, std::uint64_t bet, engine::Ref<PuzzleMachine> machine) override;

protected:
    const CoreTapBox& Game() const { return *_game; }

    virtual engine::Step BeginPlay(); // brings the player to the board
    virtual engine::Step Answer(engine::Ref<PuzzleTapBoxChar> chosen);
    virtual engine::Step EndPlay();              // between the last touch and the result
    virtual engine::Step Pay(std::uint64_t win); // and back to the machine

private:
    engine::Ref<engine::Text> _desText; // what to do, and the highest ratio
    AudioType _success = AudioType::M40_TapBoxCollectSuccess, _fail = AudioType::M40_TapBoxCollectFail;
    CoreTapBox* _game = nullptr;
};
