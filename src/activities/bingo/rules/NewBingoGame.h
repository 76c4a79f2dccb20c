#pragma once
#include <cstdint>
#include <vector>

struct NewBingoGameData {
    int leastStep = 0;                               // balls from now on until the pattern is complete
    std::vector<int> allBingoes{};                   // that may still come
    std::vector<std::uint8_t> mapBingoes;            // the card
    std::vector<std::vector<int>> allWinCombination; // cells of each pattern that wins
    std::vector<int> winCombination;                 // the one that is to win
};

// The balls of a card, in an order that is fixed beforehand: the last one completes the pattern. Another one
// may be complete earlier, with balls that were drawn before or with the free cell.
class NewBingoGame {
public:
    explicit NewBingoGame(const NewBingoGameData& data);

    // -1 when none is left.
    int GetNextBingo();
    int GetNextSuperBingo(); // the next one on the card; those before it are skipped for good

    const std::vector<int>& ForwardBingoes() const { return _bingoes; }
    bool CheckWin(const std::vector<std::uint8_t>& collectedBingoes) const;

private:
    template <class Bingoes>
    bool CheckBingoWin(const Bingoes& bingoes) const;

    std::vector<std::uint8_t> _mapBingoes;
    std::vector<std::vector<int>> _allWinCombination;
    std::vector<int> _bingoes; // the next one first
};
