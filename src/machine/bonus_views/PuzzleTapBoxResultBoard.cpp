/*
 * Fills in the sum of a bonus game and leaves the timing to the animator's clip. Show waits for
 * the end of that clip. On the way the clip calls OnFactor for a sound and OnResult to start the
 * count up to the win.
 */
#include "machine/bonus_views/PuzzleTapBoxResultBoard.h"

#include "engine/animation/Animator.h"
#include "engine/core/Node.h"
#include "engine/view/Text.h"
#include "ui/audio/AudioManager.h"
#include "ui/widgets/NumberTickHandler.h"
#include "utility/StringUtility.h"

using namespace engine;

COMPONENT_TYPE(
    PuzzleTapBoxResultBoard,
    FIELD(_animator),
    FIELD(betName),
    FIELD(_betText),
    FIELD(_ratioText),
    FIELD(_resultText),
    FIELD(_countSound),
    CLIP_EVENT(OnFactor),
    CLIP_EVENT(OnResult))

namespace {

constexpr float kCount = 1.8f; // seconds, as its sounds

} // namespace

Step PuzzleTapBoxResultBoard::Show(std::uint64_t bet, std::string ratio, std::uint64_t win) {
    // Kept for OnResult, which the clip calls later and without arguments.
    _win = win;
    _betText->text = StringUtility::FormatNumberStringWithComma(bet);
    _ratioText->text = ratio;
    // Reset while Show prepares the board, so that the win of an earlier game isn't seen before
    // the count starts.
    _resultText->text->text = "0";
    GetNode().SetActive(true);
    co_await _animator->NextEvent("OnAnimationEnd");
}

void PuzzleTapBoxResultBoard::Hide() {
    GetNode().SetActive(false);
}

void PuzzleTapBoxResultBoard::OnFactor() {
    AudioManager::PlaySound(AudioType::DailyBonus);
}

void PuzzleTapBoxResultBoard::OnResult() {
    AudioManager::PlaySound(_countSound);
    _resultText->StartTick(0, _win, kCount);
}
