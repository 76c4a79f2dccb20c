#include "core/spin/BasicConfig.h"

#include <numeric>

// The last reels; all of them on machines of another shape.
std::vector<int> BasicConfig::HypeReelIndexes() const {
    switch (ReelCount) {
    case 3:
        return {2};
    case 4:
        return {2, 3};
    case 5:
        return {3, 4};
    }
    std::vector<int> reels(ReelCount);
    std::iota(reels.begin(), reels.end(), 0);
    return reels;
}

float BasicConfig::GetBonusBetRatio(int index) const {
    return index >= 0 && index < std::ssize(BonusBetRatios) ? BonusBetRatios[index] : 1;
}

BonusBetType BasicConfig::GetBonusBetTypeByIndex(int index) const {
    const bool isListed = index >= 0 && index < std::ssize(BonusBetTypes);
    return isListed ? TypeUtility::GetEnumFromInt<BonusBetType>(BonusBetTypes[index]) : BonusBetType::Ratio;
}

BasicConfig::SmallGames BasicConfig::ReadSmallGames() const {
    SmallGames games;
    for (std::size_t i = 0; i < games.size(); ++i) {
        const std::string_view name = engine::NameOf(static_cast<SmallGameState>(i));
        games[i] = std::ranges::find(SmallGameTypes, name) != SmallGameTypes.end();
    }
    if (!JackpotScore.empty())
        games.set(static_cast<int>(SmallGameState::Jackpot));
    return games;
}
