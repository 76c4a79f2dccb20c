#pragma once
#include "core/spin/CoreDefine.h"

#include <cstdint>
#include <string_view>

class IRandomGenerator;
struct JackpotPoolData;

ENUM(JackpotType, None = -1, Single, FourJackpot, FiveJackpot) // how many pools a machine has

namespace JackpotDefine {

JackpotPoolType GetJackpotPoolType(std::string_view type); // as payout rows name it
// "Mini", "Minor", "Major" and "Grand", as machines with four new jackpots call them; None for other names.
JackpotPoolType GetJackpotPoolTypeByName(std::string_view name);
// The smallest pool of a machine has the index 0.
JackpotPoolType GetJackpotPoolTypeByIndex(JackpotType jackpotType, int index);
// The place of a pool on a board that shows the largest one first.
int GetJackpotPoolTypeIndex(JackpotType jackpotType, JackpotPoolType poolType);

} // namespace JackpotDefine

namespace JackpotHelper {

// At which amount a pool that now holds the bonus starts again by itself: between the thresholds, but well
// above the bonus.
std::uint64_t CreateNextBonus(
    std::uint64_t bonus,
    std::uint64_t lowerThreshold,
    std::uint64_t upperThreshold,
    IRandomGenerator& generator);

} // namespace JackpotHelper

// Credits that grow with every second until somebody wins them, or until there are so many that some other
// player must have won them.
class JackpotBonusPool {
public:
    JackpotBonusPool(JackpotPoolType type, IRandomGenerator& generator);

    // An amount to begin with. The reference is what the machine's largest pool holds, or 1 for that itself.
    void CreateDefaultBonus(std::uint64_t reference);
    void SetBonusLinear(std::int64_t seconds); // grows for so long at once
    void RefreshBonus();                       // and for one second
    void ResetBonus();

    std::uint64_t CurrentBonus() const { return _currentBonus; }
    std::uint64_t NextBonus() const { return _nextWinBonus; }
    // What it pays for a bet. The bonus belongs to the basic bet; higher bets win it several times.
    std::uint64_t AdjustBonus(JackpotType type, std::uint64_t bet) const;
    static std::uint64_t BasicBet(JackpotType type);

private:
    int RollIncrease();

    const JackpotPoolData& _data;
    IRandomGenerator& _generator;
    std::uint64_t _currentBonus = 0, _nextWinBonus = 0;
    float _randomAddition = 0; // of a credit, for each basic bet
};
