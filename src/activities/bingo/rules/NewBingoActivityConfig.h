#pragma once
#include "activities/props/rules/PropsConfig.h"

#include <memory>

namespace engine {
class Content;
}

// Everything that a designer decides about bingo: the text "BasicConfig" in the event's bundle. Each cycle
// has the same levels, and each level some small levels, each of which is a card.
struct NewBingoActivityConfig : PropsConfig {
    static constexpr const char* kExtension = ".txt";
    static std::shared_ptr<const NewBingoActivityConfig>
    Parse(const std::string& path, const std::string& text, engine::Content&); // null if nobody could play it

    using Combination = std::vector<int>; // of cells of the card
    struct SmallLevelConfig {             // by cycle
        std::vector<int> difficulty;      // balls until the pattern is complete
        std::vector<int> win_type;        // the pattern; negative for any of the group
        std::vector<int> win_group;       // patterns that also win
    };
    struct BigLevelConfig {
        double proportion_to_ultimate = 0; // its prize, as a share of the final prize
        std::vector<SmallLevelConfig> small_levels;
    };
    struct WinType {
        int id = 0, group = 0;
        Combination combination;
    };
    struct MapTreasure {
        int id = 0, weight = 0;
        int ball = 0;                      // balls that it gives
        double ratio_to_level_rewards = 0; // its credits, as a share of the level's prize
    };

    void Read(const nlohmann::json& json);
    void FindFaults(const Refuse& refuse) const;

    const BigLevelConfig& GetLevelData(int level) const;
    int GetSmallLevelCount(int level) const {
        return static_cast<int>(GetLevelData(level).small_levels.size());
    }
    int GetSmallLevelDifficulty(int level, int smallLevel) const;
    int GetSmallLevelWinType(int level, int smallLevel) const;
    int GetSmallLevelWinGroup(int level, int smallLevel) const;

    std::vector<Combination> GetWinCombinationsByGroup(int group) const;
    const WinType* FindWinType(int id) const; // null if there is none
    int GetWinTypeFromGroupByRandom(int group) const;
    const MapTreasure& GetMapTreasureByRandom() const;

    std::vector<BigLevelConfig> level_config;
    std::vector<WinType> win_type_config;
    std::vector<MapTreasure> map_treasures;

private:
    std::string FaultOf(const SmallLevelConfig& card) const; // empty if it can be played
    int AtCycle(const std::vector<int>& values, int level) const;
    const SmallLevelConfig& GetSmallLevelData(int level, int smallLevel) const;
};
