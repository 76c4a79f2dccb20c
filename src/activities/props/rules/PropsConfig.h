#pragma once
#include <nlohmann/json_fwd.hpp>

#include <algorithm>
#include <cstdint>
#include <functional>
#include <string>
#include <vector>

// What the texts of both events with props share: what spins bring, what prizes are built on, the missions of
// the days and the offers of the prop store. Members have the names that they have in the text, but for dice,
// which bingo's calls balls.
//
// Levels are counted from 0 over all cycles. Of lists that have something for each level or cycle the last
// entry stands for all that follow.
struct PropsConfig {
    struct Mission {
        int id = 0;
        int type = -1; // counted from 1; -1 for none
        int target = 0;
        int start_day = 0, end_day = 0; // the run's first day is 0
        std::string desc;
        std::vector<int> rewards;
        double proportion_to_fp = 0; // its credits, as a share of the final prize
    };
    struct LevelIndexConfig { // for players from this level on
        int level = 0;
        std::int64_t minbet = 0; // on which the final prize is built at least
    };
    struct AddDiceProgress {
        int times = 0; // spins until the bar moves
        int weight = 0;
    };
    struct ProductConfig { // for players who have paid so much; lists are by PropType
        double min_payamount = 0, max_payamount = 0; // 0: no end
        std::int64_t add_credits = 0;                // before they grow with the player's level
        int add_dice = 0;
        std::vector<std::string> product_id, product_id_first; // ids in the catalogue
        std::vector<int> prop_reward;                          // seconds, or a number of super dice
    };
    struct CardReward {
        int id = 0, cardCount = 0; // as players are told
    };

    int GetCycle(int level) const { return level / LevelCount; }
    CardReward GetLevelCardReward(int level) const;
    CardReward GetUltimateCardReward() const;

    std::uint64_t GetUltimatePrizeByLevel(int level, int inflationIndex) const;        // for this player
    std::uint64_t GetBetAmountByFinalPrize(int level, std::uint64_t finalPrize) const; // that built it
    int GetInflationIndex(int userLevel) const; // -1 below the first row
    int GetProgressPermillByWeight() const;     // spins until the bar moves
    int GetProgressPermillByBetAmount(std::uint64_t betAmount, std::uint64_t favoriteBetAmount) const;

    const Mission& GetMissionDataByDay(int day) const;
    const ProductConfig* GetProductConfigByPayAmount(float payAmount) const; // null if there is none

    int LevelCount = 0; // of a cycle
    std::vector<std::vector<int>> level_card_rewards;
    std::vector<int> ultimate_card_rewards;
    std::vector<Mission> missions;
    std::vector<LevelIndexConfig> inflation_config;
    std::vector<AddDiceProgress> add_dice_config;
    std::vector<ProductConfig> product_config;
    int add_dice_count = 0; // when the bar is full
    double add_progress_cardinal = 0;
    std::vector<double> final_prize_coefficient; // by cycle: final prizes in bets

    using Refuse = std::function<void(const std::string& fault)>;

protected:
    void Read(const nlohmann::json& json);
    void FindFaults(const Refuse& refuse) const; // without which nobody could play

    template <class Rows>
    static bool CanDraw(const Rows& rows) { // one of them by its weight
        const auto isNegative = [](const auto& row) { return row.weight < 0; };
        const auto counts = [](const auto& row) { return row.weight > 0; };
        return std::ranges::none_of(rows, isNegative) && std::ranges::any_of(rows, counts);
    }
};
