/*
 * Labels the cells with what the sums of two dice pay, and plays the clips of the bar while the
 * dice roll, when they stop and when a sum wins.
 */
#include "machine/bonus_views/PuzzleDoubleDicesBar.h"

#include "engine/animation/Animator.h"
#include "engine/view/Text.h"

using namespace engine;

COMPONENT_TYPE(PuzzleDoubleDicesBar, FIELD(_animator), FIELD(_cells), FIELD(_ratioTexts), CLIP_EVENT(ShowEnd))

namespace {

constexpr int kLowest = 2, kSeven = 7;

} // namespace

void PuzzleDoubleDicesBar::Init(const std::vector<int>& ratios) {
    // Cell 0 is for 2 and 12, cell 1 for 3 and 11, and cell 5 for 7 alone, where both indices
    // meet. The ratios must reach up to index 12.
    for (int cell = 0; cell < std::ssize(_ratioTexts); ++cell) {
        const int low = ratios[kLowest + cell], high = ratios[2 * kSeven - kLowest - cell];
        _ratioTexts[cell]->text = "x" + std::to_string(low) + (low == high ? "" : "/" + std::to_string(high));
    }
}

Step PuzzleDoubleDicesBar::Enter() {
    _animator->SetTrigger("In");
    co_await _animator->NextEvent("ShowEnd");
}

void PuzzleDoubleDicesBar::Search() {
    _animator->SetTrigger("BeforeRool");
}

Step PuzzleDoubleDicesBar::BeforeWin() {
    _animator->SetTrigger("BeforeWin");
    co_await _animator->NextEvent("ShowEnd");
}

void PuzzleDoubleDicesBar::Win(int sum) {
    // Folds the high sums onto the low ones: 9 becomes min(9, 5) - 2 = 3, the cell it shares with
    // 5.
    _cells[std::min(sum, 2 * kSeven - sum) - kLowest]->SetTrigger("Win");
}
