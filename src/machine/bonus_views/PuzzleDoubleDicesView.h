#pragma once
#include "machine/bonus_views/BonusPlaceView.h"

#include <vector>

namespace engine {
class Animator;
class Button;
class Image;
class Text;
} // namespace engine

class PrizeEffects;
class PuzzleDices;
class PuzzleDoubleDicesBar;
class PuzzleDoubleDicesLucky;
class PuzzleDoubleDicesParticle;
class PuzzleTapBoxPlayBoard;
class PuzzleTapBoxResultBoard;
struct DoubleDicesResult;

// Two dice that are thrown until they show seven. A tap on the button throws once, a long press until the
// next tap.
class PuzzleDoubleDicesView : public BonusPlaceView {
    COMPONENT(PuzzleDoubleDicesView, BonusPlaceView)
public:
    void Init(PuzzleMachine& machine) override;
    engine::Step
    Play(CoreSmallGameBase* core, std::uint64_t bet, engine::Ref<PuzzleMachine> machine) override;

    // The button.
    void OnRollButton();
    void RollButtonLongPress();

private:
    void Prepare(std::uint64_t bet);
    engine::Step WaitForRoll();
    engine::Step Roll(DoubleDicesResult roll);
    engine::Step Collect(DoubleDicesResult roll);
    const engine::Ref<PuzzleDices>& GetPair(int roll) const; // from 0
    engine::Step End(std::uint64_t bet, std::uint64_t ratio);
    void SetAutoRoll(bool isAuto);
    void SetIdle(bool isIdle);

    engine::Ref<PuzzleDoubleDicesBar> _doubleDiceBar;
    engine::Ref<PuzzleDoubleDicesLucky> _doubleDiceLucky;
    engine::Ref<PuzzleDoubleDicesParticle> _doubleDicesParticle;
    engine::Ref<PuzzleTapBoxPlayBoard> _playBoard;
    engine::Ref<PuzzleTapBoxResultBoard> _resultBoard;
    engine::Ref<PrizeEffects> _prizeEffects;
    engine::Ref<engine::Animator> _scenery, _yeti;
    engine::Ref<engine::Animator> _sum; // of the pips, over the dice
    engine::Ref<engine::Text> _sumText;

    engine::Ref<PuzzleDices> _pair; // from which all others are made
    engine::Ref<engine::Node> _diceParent, _positionParent;
    float _diceXAddition = 60; // from the first die to the second, where thrown pairs lie

    engine::Ref<engine::Button> _rollButton;
    engine::Ref<engine::Image> _buttonImage;
    engine::Ref<engine::Text> _buttonText, _buttonHint;
    engine::Ref<engine::Node> _buttonGlow; // while it waits for the player
    std::string _normalButtonSprite, _autoButtonSprite;

    std::vector<engine::Ref<PuzzleDices>> _pairs; // on the table, by place
    bool _isAutoRoll = false, _isIdle = false, _isRollWanted = false;
};
