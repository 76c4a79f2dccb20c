#include "activities/bingo/NewBingoMap.h"

#include "activities/bingo/NewBingoBall.h"
#include "activities/bingo/rules/NewBingoUserData.h"
#include "engine/animation/Animator.h"
#include "engine/animation/Tween.h"
#include "engine/core/Node.h"
#include "engine/view/Image.h"
#include "engine/view/Text.h"

#include <algorithm>

using namespace engine;

COMPONENT_TYPE(
    NewBingoMapGrid,
    FIELD(_numberText),
    FIELD(_ballImage),
    FIELD(_treasure),
    FIELD(_winGob),
    FIELD(_animator))
COMPONENT_TYPE(NewBingoMap, FIELD(mapGrids))

namespace {

constexpr const char* kTriggers[] = {"", "notcollected", "collected", "wild"}; // by state
constexpr float kLeave = 0.22f, kCome = 0.34f, kWinStagger = 0.07f;            // seconds
constexpr float kWay = 260;                                                    // on which a card fades

} // namespace

void NewBingoMapGrid::SetGrid(int number, bool collected, bool showTreasure) {
    _numberText->text = std::to_string(number);
    _ballImage->sprite = NewBingoBall::SelectBallSprite(number);
    _treasure->SetActive(showTreasure);
    const auto state = number == 0 ? NewBingoMapGridStateType::Wild
        : collected                ? NewBingoMapGridStateType::Collected
                                   : NewBingoMapGridStateType::NotCollected;
    if (std::exchange(_state, state) != state)
        _animator->SetTrigger(kTriggers[static_cast<int>(state)]);
}

void NewBingoMapGrid::ShowWin(bool wins) {
    _winGob->SetActive(wins);
}

void NewBingoMap::UpdateGrids(const NewBingoUserData& data) {
    NewBingoBall::CopyUpTo(NewBingoUserData::MAP_BINGOES_COUNT, mapGrids);
    const auto contains = [](const std::vector<std::uint8_t>& numbers, int number) {
        return std::ranges::count(numbers, number) > 0;
    };
    for (std::size_t cell = 0; cell < mapGrids.size(); ++cell) {
        const int number = data.MapBingoes[cell];
        mapGrids[cell]->SetGrid(
            number, contains(data.CollectedBingoes, number), contains(data.MapTreasures, number));
    }
}

Step NewBingoMap::ShowWin(std::vector<int> cells) {
    for (const int cell : cells) {
        mapGrids[static_cast<std::size_t>(cell)]->ShowWin(true);
        co_await Seconds(kWinStagger);
    }
}

Step NewBingoMap::Leave() {
    Start(FadeTo(&GetNode(), 0, kLeave, Ease::InQuad));
    co_await Tween(kLeave, Ease::InQuad, [this](float share) {
        GetNode().SetNudge({.shift = {0, -kWay * share}});
    });
    for (NewBingoMapGrid* grid : mapGrids)
        grid->ShowWin(false);
}

Step NewBingoMap::Come() {
    Start(FadeTo(&GetNode(), 1, kCome / 2));
    co_await Tween(kCome, Ease::OutBack, [this](float share) {
        GetNode().SetNudge({.shift = {0, kWay * (1 - share)}});
    });
}
