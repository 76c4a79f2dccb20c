#include "activities/bingo/rules/NewBingoGame.h"

#include "utility/RandomUtility.h"

#include <algorithm>

NewBingoGame::NewBingoGame(const NewBingoGameData& data)
    : _mapBingoes(data.mapBingoes), _allWinCombination(data.allWinCombination) {
    std::vector<int> pool = data.allBingoes;
    for (const int cell : data.winCombination) {
        const int bingo = _mapBingoes[static_cast<std::size_t>(cell)];
        if (std::erase(pool, bingo) > 0)
            _bingoes.push_back(bingo);
    }
    const int fillers = data.leastStep - static_cast<int>(_bingoes.size());
    int last = -1; // the number that completes the pattern
    if (!_bingoes.empty()) {
        const auto held = _bingoes.begin() +
            RandomUtility::RandomRangeWithoutRandomGenerator(0, static_cast<int>(_bingoes.size()));
        last = *held;
        _bingoes.erase(held);
    }
    // Those that would complete a pattern don't come at all.
    for (int i = 0; i < fillers && !pool.empty();) {
        const auto drawn =
            pool.begin() + RandomUtility::RandomRangeWithoutRandomGenerator(0, static_cast<int>(pool.size()));
        _bingoes.push_back(*drawn);
        pool.erase(drawn);
        if (CheckBingoWin(_bingoes))
            _bingoes.pop_back();
        else
            ++i;
    }
    const int count = static_cast<int>(_bingoes.size());
    _bingoes = RandomUtility::RollListWithoutGenerator(std::move(_bingoes), count);
    if (last >= 0)
        _bingoes.push_back(last);
}

int NewBingoGame::GetNextBingo() {
    if (_bingoes.empty())
        return -1;
    const int next = _bingoes.front();
    _bingoes.erase(_bingoes.begin());
    return next;
}

int NewBingoGame::GetNextSuperBingo() {
    const auto next = std::ranges::find_if(
        _bingoes, [this](int bingo) { return std::ranges::count(_mapBingoes, bingo) > 0; });
    if (next == _bingoes.end() && !_bingoes.empty())
        _bingoes.erase(_bingoes.begin(), _bingoes.end() - 1);
    else
        _bingoes.erase(_bingoes.begin(), next);
    return GetNextBingo();
}

bool NewBingoGame::CheckWin(const std::vector<std::uint8_t>& collectedBingoes) const {
    return CheckBingoWin(collectedBingoes);
}

template <class Bingoes>
bool NewBingoGame::CheckBingoWin(const Bingoes& bingoes) const {
    return std::ranges::any_of(_allWinCombination, [&](const std::vector<int>& combination) {
        return !combination.empty() && std::ranges::all_of(combination, [&](int cell) {
            return std::ranges::count(bingoes, _mapBingoes[static_cast<std::size_t>(cell)]) > 0;
        });
    });
}
