/*
 * Draws the board of all numbers and the patterns that win. UpdateGrids marks the collected
 * numbers; UpdateCombinations stores the patterns, shows the first and fills the tips with all of
 * them. From then on, the end of a display clip moves the small card to the next pattern.
 */
#include "activities/bingo/NewBingoBook.h"

#include "activities/bingo/NewBingoBall.h"
#include "activities/bingo/rules/NewBingoUserData.h"
#include "engine/animation/Animator.h"
#include "engine/view/Image.h"
#include "engine/view/Text.h"

#include <algorithm>

COMPONENT_TYPE(NewBingoBookGrid, FIELD(numberText), FIELD(_ballImage), FIELD(_animator))
COMPONENT_TYPE(NewBingoPattern, FIELD(_cells), FIELD(_onColor), FIELD(_offColor))
COMPONENT_TYPE(
    NewBingoBook,
    FIELD(winTypeCountText),
    FIELD(bookGrids),
    FIELD(_displayingBingoes),
    FIELD(_tipsGob),
    FIELD(_tipsPatterns),
    FIELD(_animator),
    OPERATION(ShowTips),
    OPERATION(HideTips),
    CLIP_EVENT(OnDisplayCombinationAnimationEnd))

namespace {

// Indexed by ColumnOf, so the order matters: number 1 is in column 0 and gets sapphire.
constexpr const char* kDiscs[] = {"sapphire", "ruby", "amethyst", "emerald", "amber"}; // as their balls

} // namespace

void NewBingoBookGrid::SetGrid(int number, bool collected) {
    numberText->text = std::to_string(number);
    _ballImage->sprite = std::string("Images/UI/disc_") + kDiscs[NewBingoBall::ColumnOf(number)];
    // Triggers on a change alone, so redrawing the board doesn't replay the clips of balls that
    // came earlier.
    if (std::exchange(_isCollected, collected) != collected)
        _animator->SetTrigger(collected ? "collected" : "notcollected");
}

void NewBingoPattern::Show(const std::vector<int>& combination) {
    NewBingoBall::CopyUpTo(NewBingoUserData::MAP_BINGOES_COUNT, _cells);
    // The images stand in the order of the card's cells, so the running count is the cell that a
    // combination names.
    for (int cell = 0; engine::Image * image : _cells)
        image->color = std::ranges::count(combination, cell++) > 0 ? _onColor : _offColor;
}

void NewBingoBook::UpdateGrids(const std::vector<std::uint8_t>& collectedBingoes) {
    NewBingoBall::CopyUpTo(NewBingoUserData::kNumbers, bookGrids);
    for (int number = 1; NewBingoBookGrid * grid : bookGrids) {
        grid->SetGrid(number, std::ranges::count(collectedBingoes, number) > 0);
        ++number;
    }
}

void NewBingoBook::UpdateCombinations(const std::vector<std::vector<int>>& combinations) {
    _combinations = combinations;
    winTypeCountText->text = std::to_string(combinations.size()) + " WAYS TO WIN!";
    // Needs at least one combination, as front() of an empty list is undefined.
    _displayingBingoes->Show(combinations.front());
    _animator->SetTrigger("play");
    NewBingoBall::CopyUpTo(combinations.size(), _tipsPatterns);
    // Patterns left from a longer list are hidden and kept for later cards: after 12, a list of 8
    // hides the last 4.
    for (std::size_t i = 0; i < _tipsPatterns.size(); ++i) {
        _tipsPatterns[i]->GetNode().SetActive(i < combinations.size());
        if (i < combinations.size())
            _tipsPatterns[i]->Show(combinations[i]);
    }
}

void NewBingoBook::OnDisplayCombinationAnimationEnd() {
    if (_combinations.empty())
        return;
    // The index outlives a change of patterns, and the remainder brings it back into range: from
    // 7, with 4 patterns now, it goes to 0.
    _currentIndex = (_currentIndex + 1) % _combinations.size();
    _displayingBingoes->Show(_combinations[_currentIndex]);
}

void NewBingoBook::ShowTips() {
    _tipsGob->SetActive(true);
}

void NewBingoBook::HideTips() {
    _tipsGob->SetActive(false);
}

bool NewBingoBook::IsShowingTips() const {
    return _tipsGob->IsActive();
}
