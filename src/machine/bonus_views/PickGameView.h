#pragma once
#include "machine/bonus_views/BonusPlaceView.h"

#include <vector>

namespace engine {
class Animator;
} // namespace engine

class PrizeEffects;
class PuzzleTapBoxChar;
class PuzzleTapBoxPlayBoard;
class PuzzleTapBoxResultBoard;

// A place full of things, of which the player touches one after the other to find prizes.
class PickGameView : public BonusPlaceView {
    COMPONENT(PickGameView, BonusPlaceView)
public:
    void OnCreate() override;

protected:
    // The game, in this order.
    void PrepareBoard(std::uint64_t beside); // with the number beside the prizes, before the place is shown
    void BeginChoices();                     // the things take their places
    engine::Step Choose();       // until the player has touched one. Touches at other times don't count
    void Celebrate(float ratio); // what was found there; it grows with the prize
    void EndChoices();           // the lights change for the result

    engine::Ref<PuzzleTapBoxChar> Chosen() const { return _chosen; }
    const std::vector<engine::Ref<PuzzleTapBoxChar>>& CharList() const { return _charList; }
    PuzzleTapBoxPlayBoard& Board() const;
    PuzzleTapBoxResultBoard& Result() const;

private:
    engine::Step Enliven();
    void OnTapped(PuzzleTapBoxChar& tapped);

    engine::Ref<PuzzleTapBoxPlayBoard> _playBoard;
    engine::Ref<PuzzleTapBoxResultBoard> _resultBoard;
    std::vector<engine::Ref<PuzzleTapBoxChar>> _charList;
    engine::Ref<engine::Animator> _scenery; // has a trigger "End"
    engine::Ref<PrizeEffects> _prizeEffects;

    engine::StepHandle _life;
    bool _isChoosing = false;
    engine::Ref<PuzzleTapBoxChar> _chosen;
};
