#include "machine/bonus_views/PuzzleDoubleDicesLucky.h"

#include "engine/animation/Animator.h"
#include "engine/core/Node.h"
#include "engine/view/Text.h"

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

const char* OrdinalEnding(int number) {
    const int last = number % 10;
    if (number / 10 % 10 == 1 || last == 0 || last > 3)
        return "TH";
    constexpr const char* kEndings[] = {"ST", "ND", "RD"};
    return kEndings[last - 1];
}

} // namespace

Step PuzzleDoubleDicesLucky::PlayPrepare(int roll) {
    _numberText->text = std::to_string(roll) + OrdinalEnding(roll) + " ROLL";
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
