/*
 * Keeps a jackpot amount that grows by random steps and starts again when it reaches a drawn
 * limit, and translates between pool types, names and board positions. Each pool takes its ranges
 * from a fixed table. Whenever the amount is set anew, a new limit is drawn from it, so the amount
 * has to be set first. What a bet wins is derived from the amount without changing it.
 */
#include "core/features/JackpotBonusPool.h"

#include "core/spin/CoreConfig.h"
#include "utility/RandomUtility.h"
#include "utility/TypeUtility.h"

// Stands outside the unnamed namespace because the header declares it and each pool refers to one
// row.
struct JackpotPoolData {
    JackpotPoolType type;
    float startMin, startMax;           // times the reference
    int increaseMin, increaseMax;       // a second
    int defaultBonus;                   // after a win
    int lowerThreshold, upperThreshold; // of the amount at which it starts again by itself
};

namespace {

// The start values of Single and Colossal are credits, as their reference is 1. The others are
// fractions of the largest pool: if that holds 5,000,000, Mega starts between 1,050,000 and
// 4,000,000.
constexpr JackpotPoolData kPools[] = {
    {JackpotPoolType::Single, 30'000'000, 300'000'000, 3'000, 50'000, 30'000'000, 200'000'000, 500'000'000},
    {JackpotPoolType::Colossal, 3'000'000, 10'000'000, 10'000, 12'000, 3'000'000, 6'000'000, 20'000'000},
    {JackpotPoolType::Mega, 0.21f, 0.8f, 1'000, 1'200, 600'000, 1'500'000, 10'000'000},
    {JackpotPoolType::Huge, 0.06f, 0.2f, 160, 200, 150'000, 300'000, 2'500'000},
    {JackpotPoolType::Big, 0.01f, 0.05f, 50, 60, 30'000, 100'000, 600'000},
};

} // namespace

JackpotPoolType JackpotDefine::GetJackpotPoolType(std::string_view type) {
    return type == "Immense" ? JackpotPoolType::Incredible
                             : engine::FromName<JackpotPoolType>(type).value_or(JackpotPoolType::None);
}

JackpotPoolType JackpotDefine::GetJackpotPoolTypeByName(std::string_view name) {
    constexpr std::string_view kNames[] = {"Mini", "Minor", "Major", "Grand"};
    // An unknown name gives the index 4, which the range check for four jackpots turns into None.
    const auto index = std::ranges::find(kNames, name) - std::begin(kNames);
    return GetJackpotPoolTypeByIndex(JackpotType::FourJackpot, static_cast<int>(index));
}

JackpotPoolType JackpotDefine::GetJackpotPoolTypeByIndex(JackpotType jackpotType, int index) {
    if (jackpotType == JackpotType::Single)
        return JackpotPoolType::Single;
    const int count = jackpotType == JackpotType::FiveJackpot ? 5
        : jackpotType == JackpotType::FourJackpot             ? 4
                                                              : 0;
    if (index < 0 || index >= count)
        return JackpotPoolType::None;
    // Counts back from Big, so the enum has to list these pools from the largest to the smallest
    // without gaps.
    return static_cast<JackpotPoolType>(static_cast<int>(JackpotPoolType::Big) - index);
}

int JackpotDefine::GetJackpotPoolTypeIndex(JackpotType jackpotType, JackpotPoolType poolType) {
    const JackpotPoolType largest = jackpotType == JackpotType::FiveJackpot ? JackpotPoolType::Incredible
        : jackpotType == JackpotType::FourJackpot                           ? JackpotPoolType::Colossal
                                                                            : JackpotPoolType::Max;
    // A pool that is not on the board gives 0, the same as the largest one.
    return poolType >= largest && poolType <= JackpotPoolType::Big
        ? static_cast<int>(poolType) - static_cast<int>(largest)
        : 0;
}

std::uint64_t JackpotHelper::CreateNextBonus(
    std::uint64_t bonus,
    std::uint64_t lowerThreshold,
    std::uint64_t upperThreshold,
    IRandomGenerator& generator) {
    const auto current = static_cast<float>(bonus), upper = static_cast<float>(upperThreshold);
    // For Big, with thresholds 100,000 and 600,000: a bonus of 30,000 draws from that whole range,
    // and 200,000 from 240,000 upwards. At 550,000 the lower end would be 660,000, above the upper
    // one, so the limit becomes 1.1 to 1.2 times the bonus.
    const float lower = bonus > lowerThreshold ? current * 1.2f : static_cast<float>(lowerThreshold);
    const float next =
        lower > upper ? generator.NextFloat(1.1f, 1.2f) * current : generator.NextFloat(lower, upper);
    return static_cast<std::uint64_t>(next);
}

// The type must have a row in kPools, since the search result is used unchecked.
JackpotBonusPool::JackpotBonusPool(JackpotPoolType type, IRandomGenerator& generator)
    : _data(*std::ranges::find(kPools, type, &JackpotPoolData::type)), _generator(generator) {}

void JackpotBonusPool::CreateDefaultBonus(std::uint64_t reference) {
    const float ratio = _generator.NextFloat(_data.startMin, _data.startMax);
    _currentBonus = static_cast<std::uint64_t>(ratio * static_cast<float>(reference));
    _nextWinBonus =
        JackpotHelper::CreateNextBonus(_currentBonus, _data.lowerThreshold, _data.upperThreshold, _generator);
}

// One roll serves for the whole time: 55 over 900 seconds adds 49,500. The limit is not checked
// here but at the next RefreshBonus.
void JackpotBonusPool::SetBonusLinear(std::int64_t seconds) {
    _currentBonus += static_cast<std::uint64_t>(RollIncrease() * seconds);
}

void JackpotBonusPool::RefreshBonus() {
    // Drawn anew each time, so that amounts for higher bets don't just move in multiples of the
    // factor.
    _randomAddition = _generator.NextFloat();
    _currentBonus += static_cast<std::uint64_t>(RollIncrease());
    if (_currentBonus >= _nextWinBonus)
        ResetBonus();
}

void JackpotBonusPool::ResetBonus() {
    _currentBonus = static_cast<std::uint64_t>(_data.defaultBonus);
    _nextWinBonus =
        JackpotHelper::CreateNextBonus(_currentBonus, _data.lowerThreshold, _data.upperThreshold, _generator);
}

int JackpotBonusPool::RollIncrease() {
    return RandomUtility::RollInt(_generator, _data.increaseMin, _data.increaseMax);
}

std::uint64_t JackpotBonusPool::BasicBet(JackpotType type) {
    const JackpotSettingConfig& settings = CoreConfig::Instance().JackpotSettingConfig();
    // Every type other than Single uses the basic bet of four jackpots.
    return type == JackpotType::Single ? settings.SingleJackpotBasicBet : settings.FourJackpotBasicBet;
}

std::uint64_t JackpotBonusPool::AdjustBonus(JackpotType type, std::uint64_t bet) const {
    const std::uint64_t basicBet = BasicBet(type);
    // Whole multiples only, and at least one: with a basic bet of 1,000, a bet of 2,500 counts
    // twice and 500 once. A basic bet of 0 would otherwise divide by zero.
    const std::uint64_t factor = basicBet == 0 ? 1 : std::max<std::uint64_t>(bet / basicBet, 1);
    // With a factor of 10 and an addition of 0.37, 3 credits are added to ten times the bonus.
    return _currentBonus * factor + static_cast<std::uint64_t>(_randomAddition * static_cast<float>(factor));
}
