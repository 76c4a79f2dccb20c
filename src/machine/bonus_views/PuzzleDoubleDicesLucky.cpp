/*
 * Brings in a banner with the number of the next throw, sends it out when the dice go, and plays
 * the end of the game.
 */
#include "machine/bonus_views/PuzzleDoubleDicesLucky.h"

#include "engine/animation/Animator.h"
#include "engine/core/Node.h"
#include "engine/view/Text.h"
#include "utility/StringUtility.h"

#include <cctype>

using namespace engine;

COMPONENT_TYPE(
    PuzzleDoubleDicesLucky,
    FIELD(_animator),
    FIELD(_numberText),
    FIELD(_smallTitleEffect),
    FIELD(_bigTitleEffect),
    CLIP_EVENT(ShowEnd))

namespace {

constexpr int kLongGame = 11; // rolls

} // namespace

Step PuzzleDoubleDicesLucky::PlayPrepare(int roll) {
    std::string number = StringUtility::ToOrdinal(roll);
    // The letter is taken as unsigned because toupper is undefined for negative values other than
    // EOF.
    std::ranges::transform(number, number.begin(), [](unsigned char letter) { return std::toupper(letter); });
    _numberText->text = number + " ROLL";
    // One of the two effects is on, never both: the small one up to roll 10, the big one from 11.
    // Both go out once the banner is in.
    _smallTitleEffect->SetActive(roll < kLongGame);
    _bigTitleEffect->SetActive(roll >= kLongGame);
    _animator->SetTrigger("RollIn");
    co_await _animator->NextEvent("ShowEnd");
    _smallTitleEffect->SetActive(false);
    _bigTitleEffect->SetActive(false);
}

void PuzzleDoubleDicesLucky::PlayStartRoll() {
    _animator->SetTrigger("RollOut");
}

Step PuzzleDoubleDicesLucky::PlaySevenOut() {
    _animator->SetTrigger("GameOver");
    co_await _animator->NextEvent("ShowEnd");
}
