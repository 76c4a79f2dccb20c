#pragma once
#include "engine/core/Component.h"
#include "engine/core/Event.h"

namespace engine {
class Animator;
class Button;
class Text;
} // namespace engine

// Something that the player may touch to find a prize.
class PuzzleTapBoxChar : public engine::Component {
    COMPONENT(PuzzleTapBoxChar, engine::Component)
public:
    engine::Event<PuzzleTapBoxChar&> tapped;

    virtual void Reset(); // before the board is shown
    void Enter();         // takes its place on the board
    void Beckon();        // stirs, unless it is busy
    virtual void Open(float ratio);
    bool IsPrizeShown() const { return _isPrizeShown; }
    bool IsAnswered() const { return _isAnswered; } // the next touch may come

    bool CanClick() const { return _hasEntered && !_isSpent; }

    void OnCreate() override;

    // Called by the clips of answers.
    void OnPrize() { _isPrizeShown = true; }
    void OnAnswered() { _isAnswered = true; }

protected:
    void Spend() { _isSpent = true; } // it can't be touched again before a Reset
    bool IsSpent() const { return _isSpent; }
    void Answer(bool hasWon);
    void Play(const std::string& trigger);
    void PlayToEnd(const std::string& trigger); // a clip that calls OnAnswered

private:
    engine::Ref<engine::Animator> _animator;
    engine::Ref<engine::Button> _button;
    engine::Ref<engine::Text> _ratioText;
    bool _hasEntered = false, _isSpent = false;
    bool _isPrizeShown = false, _isAnswered = false; // by the last clip that does so
};
