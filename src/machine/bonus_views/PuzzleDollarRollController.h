#pragma once
#include "machine/bonus_views/BonusView.h"

class PuzzleDollarRollPlayBoard;
class PuzzleTapBoxResultBoard;

namespace engine {
class Animator;
class Button;
} // namespace engine

// Up to four ladders of bills. The player takes one, or rolls the next; the last one counts in any case.
class PuzzleDollarRollController : public BonusView {
    COMPONENT(PuzzleDollarRollController, BonusView)
public:
    engine::Step
    Play(CoreSmallGameBase* core, std::uint64_t bet, engine::Ref<PuzzleMachine> machine) override;

    // What the player answers to an offer. At other times the buttons are blocked.
    void TryAgain() { Answer(Choice::TryAgain); }
    void TakeOffer() { Answer(Choice::TakeOffer); }
    void MoveInEnd() {} // awaited, as the next
    void MoveOutEnd() {}

private:
    enum class Choice { None, TryAgain, TakeOffer };
    void Answer(Choice choice);
    void LetChoose();
    void BlockButtons();
    engine::Step FlashButtons();
    engine::Step Collect(std::uint64_t offer, std::uint64_t bet);

    engine::Ref<PuzzleDollarRollPlayBoard> _playBoard;
    engine::Ref<engine::Animator> _animator;
    engine::Ref<engine::Button> _tryAgainButton, _takeOfferButton;
    engine::Ref<engine::Node> _tryAgainFlash, _takeOfferFlash;

    engine::Ref<PuzzleTapBoxResultBoard> _resultBoard;

    Choice _choice = Choice::None;
    engine::StepHandle _flash;
};
