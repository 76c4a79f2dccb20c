/*
 * Reads what both events' texts share, checks it and answers the rules' questions about prizes,
 * bar steps, missions and offers. Read fills the fields, then FindFaults tests them, and
 * ReadPropsText withholds a config with any fault. The lookups below rely on those checks when
 * they index lists or divide by a coefficient.
 */
#include "activities/props/rules/PropsConfig.h"

#include "config/BetOptionConfig.h"
#include "engine/core/Json.h"
#include "userdata/FavoriteBetHelper.h"
#include "utility/RandomUtility.h"

#include <cmath>

using Config = PropsConfig;
NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE_WITH_DEFAULT(
    Config::Mission, id, type, target, start_day, end_day, desc, rewards, proportion_to_fp)
NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE_WITH_DEFAULT(Config::LevelIndexConfig, level, minbet)
NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE_WITH_DEFAULT(Config::AddDiceProgress, times, weight)

namespace {

// Under either name; a missing one leaves the value as it is.
template <class T>
void Get(const nlohmann::json& json, const char* name, T& value, const char* nameInBingo = nullptr) {
    // The bingo name wins if both are there. A value of the wrong type throws in get_to, for which
    // ReadPropsText has a catch.
    const auto found = nameInBingo && json.contains(nameInBingo) ? json.find(nameInBingo) : json.find(name);
    if (found != json.end())
        found->get_to(value);
}

template <class List>
const auto& At(const List& list, int index) {
    // With six entries, index 9 reads entry 5 and index -1 reads entry 0. The list must not be
    // empty, or the upper bound would lie below the lower one, which std::clamp doesn't allow.
    return list[static_cast<std::size_t>(std::clamp(index, 0, static_cast<int>(list.size()) - 1))];
}

PropsConfig::CardReward ToCardReward(const std::vector<int>& entry) {
    return {entry[0], entry[1]};
}

} // namespace

// Kept out of the unnamed namespace because nlohmann finds it by argument-dependent lookup, in the
// namespace of PropsConfig.
static void from_json(const nlohmann::json& json, PropsConfig::ProductConfig& product) {
    Get(json, "min_payamount", product.min_payamount);
    Get(json, "max_payamount", product.max_payamount);
    Get(json, "add_credits", product.add_credits);
    Get(json, "add_dice", product.add_dice, "add_ball");
    Get(json, "product_id", product.product_id);
    Get(json, "product_id_first", product.product_id_first);
    Get(json, "prop_reward", product.prop_reward);
}

void PropsConfig::Read(const nlohmann::json& json) {
    Get(json, "level_card_rewards", level_card_rewards);
    Get(json, "ultimate_card_rewards", ultimate_card_rewards);
    Get(json, "missions", missions);
    Get(json, "inflation_config", inflation_config);
    Get(json, "add_dice_config", add_dice_config, "add_ball_config");
    Get(json, "product_config", product_config);
    Get(json, "add_dice_count", add_dice_count, "add_ball_count");
    Get(json, "add_progress_cardinal", add_progress_cardinal);
    Get(json, "final_prize_coefficient", final_prize_coefficient);
}

// Goes on after a fault, so one pass can report several; later checks must therefore cope with
// values already refused.
void PropsConfig::FindFaults(const Refuse& refuse) const {
    constexpr int kLevels = 6;
    constexpr int kMostSeconds = 65'535; // in the player's record

    if (LevelCount != kLevels)
        refuse("there must be 6 levels: battery and tips count them");
    if (final_prize_coefficient.empty() || std::ranges::min(final_prize_coefficient) <= 0)
        refuse("final_prize_coefficient: each cycle needs a prize");
    const auto isPair = [](const std::vector<int>& entry) { return entry.size() == 2; };
    if (level_card_rewards.empty() || !std::ranges::all_of(level_card_rewards, isPair) ||
        !isPair(ultimate_card_rewards))
        refuse("card rewards are an id and a number of cards");

    // CanDraw is false for an empty list, which keeps min from running on one. Equal bets give the
    // plain step: a cardinal of 0.0004 makes 0.4 permill, rounds to 0 and is refused.
    if (!CanDraw(add_dice_config) ||
        std::ranges::min(add_dice_config, {}, &AddDiceProgress::times).times < 1 ||
        GetProgressPermillByBetAmount(1, 1) < 1 || add_dice_count < 1)
        refuse("spins would never fill the bar, or nothing would come of it");
    if (inflation_config.empty() || inflation_config.front().level > 1 ||
        !std::ranges::is_sorted(inflation_config, {}, &LevelIndexConfig::level))
        refuse("inflation_config: players of each level need a row, from level 1 on");
    if (std::ranges::any_of(inflation_config, [](const LevelIndexConfig& row) { return row.minbet < 1; }))
        refuse("inflation_config: each row needs a bet to build the prizes on");

    // Probes 0 and the next float above each upper end. If one offer ends at 5 and the next begins
    // at 6, 5.0000005 finds none and is refused.
    std::vector<float> payments{0}; // where there may be a gap
    for (const ProductConfig& offer : product_config) {
        if (offer.max_payamount > 0)
            payments.push_back(std::nextafter(static_cast<float>(offer.max_payamount), INFINITY));
        const auto& props = offer.prop_reward;
        if (offer.product_id.size() != 3 || offer.product_id_first.size() != 3 || props.size() != 3)
            refuse("product_config: an offer is three props");
        else if (std::ranges::min(props) < 1 || std::max(props[0], props[2]) > kMostSeconds)
            refuse("product_config: props last for 1 to 65535 seconds");
    }
    for (const float payment : payments) {
        if (!GetProductConfigByPayAmount(payment))
            refuse("product_config: who has paid " + std::to_string(payment) + " finds no offer");
    }
}

PropsConfig::CardReward PropsConfig::GetLevelCardReward(int level) const {
    return ToCardReward(At(level_card_rewards, level % LevelCount));
}

PropsConfig::CardReward PropsConfig::GetUltimateCardReward() const {
    return ToCardReward(ultimate_card_rewards);
}

// With a favorite bet of 300, a minbet of 500 and a coefficient of 20 the prize is 10000. An
// inflationIndex of -1 uses the first row.
std::uint64_t PropsConfig::GetUltimatePrizeByLevel(int level, int inflationIndex) const {
    const std::uint64_t favorite =
        BetOptionConfig::Instance().GetFirstOptionBetAmountByBetIndex(FavoriteBetHelper::GetFavoriteBetId());
    const auto least = static_cast<std::uint64_t>(At(inflation_config, inflationIndex).minbet);
    return static_cast<std::uint64_t>(
        At(final_prize_coefficient, GetCycle(level)) * static_cast<double>(std::max(favorite, least)));
}

// The level must be of the cycle that the prize was built for. Both ways cut fractions: a bet of
// 333 at 2.5 makes 832, which comes back as 332.
std::uint64_t PropsConfig::GetBetAmountByFinalPrize(int level, std::uint64_t finalPrize) const {
    return static_cast<std::uint64_t>(
        static_cast<double>(finalPrize) / At(final_prize_coefficient, GetCycle(level)));
}

// With rows from levels 1, 10 and 20, level 15 stops at the third row and gets index 1. If no row
// is higher, the result is the last.
int PropsConfig::GetInflationIndex(int userLevel) const {
    const auto above = std::ranges::find_if(
        inflation_config, [userLevel](const LevelIndexConfig& row) { return row.level > userLevel; });
    return static_cast<int>(above - inflation_config.begin()) - 1;
}

int PropsConfig::GetProgressPermillByWeight() const {
    std::vector<int> weights;
    for (const AddDiceProgress& row : add_dice_config)
        weights.push_back(row.weight);
    const int drawn = RandomUtility::RandomIndexByWeightWithoutRandomGenerator(weights);
    return add_dice_config[static_cast<std::size_t>(drawn)].times;
}

// Ties go to the even neighbour. No step is more than a full bar, however much higher bets have become since
// the cycle began.
int PropsConfig::GetProgressPermillByBetAmount(
    std::uint64_t betAmount, std::uint64_t favoriteBetAmount) const {
    // The casts keep the fraction that integer division would drop. With a cardinal of 0.05, a bet
    // of 200 against 100 gives 100 permill. Clamping comes first because a float beyond int's
    // range can't be converted.
    const auto share = static_cast<float>(
        add_progress_cardinal * static_cast<double>(betAmount) / static_cast<double>(favoriteBetAmount));
    return static_cast<int>(std::nearbyint(std::clamp(share * 1000.0f, 0.0f, 1000.0f)));
}

const PropsConfig::Mission& PropsConfig::GetMissionDataByDay(int day) const {
    static const Mission kNone;
    const Mission* today = &kNone;
    // The last started row in list order wins, and end_day isn't looked at: with starts 0, 1 and
    // 2, day 5 still gets the third. Before any start it is kNone, static so that the reference
    // stays valid.
    for (const Mission& mission : missions) {
        if (mission.start_day <= day)
            today = &mission;
    }
    return *today;
}

// Both ends count and the first match wins, so where offers meet at 5, a payment of 5 gets the
// earlier one.
const PropsConfig::ProductConfig* PropsConfig::GetProductConfigByPayAmount(float payAmount) const {
    const auto row = std::ranges::find_if(product_config, [payAmount](const ProductConfig& product) {
        return payAmount >= product.min_payamount &&
            (payAmount <= product.max_payamount || product.max_payamount <= 0);
    });
    return row == product_config.end() ? nullptr : &*row;
}
