#pragma once
#include "machine/bonus_views/BonusPlaceView.h"
#include "tables/AudioType.h"

#include <vector>

namespace engine {
class Animator;
class Text;
} // namespace engine

class CoreTapBox;
class PuzzleTapBoxChar;
class PuzzleTapBoxPlayBoard;
class PuzzleTapBoxResultBoard;

// The player touches one thing after the other, and each shows the next prize of a CoreTapBox, whichever it
// is, until there is none or all are open. What they have brought together multiplies the bet.
class PuzzleTapBoxController : public BonusPlaceView {
    COMPONENT(PuzzleTapBoxController, BonusPlaceView)
public:
    void Init(PuzzleMachine& machine) override;
    engine::Step
    Play(CoreSmallGameBase* core, std::uint64_t bet, engine::Ref<PuzzleMachine> machine) override;

    void OnCreate() override;

protected:
    const std::vector<engine::Ref<PuzzleTapBoxChar>>& CharList() const { return _charList; }
    const CoreTapBox& Game() const { return *_game; }

    virtual engine::Step BeginPlay(); // brings the player to the board
    virtual engine::Step Answer(engine::Ref<PuzzleTapBoxChar> chosen);
    virtual engine::Step EndPlay();              // between the last touch and the result
    virtual engine::Step Pay(std::uint64_t win); // and back to the machine

private:
    engine::Step Enliven();
    void Celebrate(engine::Node& place, float ratio);
    void OnTapped(PuzzleTapBoxChar& tapped);

    engine::Ref<PuzzleTapBoxPlayBoard> _playBoard;
    engine::Ref<PuzzleTapBoxResultBoard> _resultBoard;
    std::vector<engine::Ref<PuzzleTapBoxChar>> _charList;
    engine::Ref<engine::Text> _desText;                   // what to do, and the highest ratio
    engine::Ref<engine::Animator> _scenery;               // has a trigger "End"
    std::vector<engine::Ref<engine::Node>> _prizeEffects; // each adds to those before it
    AudioType _success = AudioType::M40_TapBoxCollectSuccess, _fail = AudioType::M40_TapBoxCollectFail;

    CoreTapBox* _game = nullptr;
    bool _isChoosing = false; // touches count
    engine::Ref<PuzzleTapBoxChar> _chosen;
};
