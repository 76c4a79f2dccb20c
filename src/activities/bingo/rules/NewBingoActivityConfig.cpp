#include "activities/bingo/rules/NewBingoActivityConfig.h"

#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "utility/RandomUtility.h"

using Config = NewBingoActivityConfig;
NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE_WITH_DEFAULT(Config::SmallLevelConfig, difficulty, win_type, win_group)
NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE_WITH_DEFAULT(Config::BigLevelConfig, proportion_to_ultimate, small_levels)
NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE_WITH_DEFAULT(Config::WinType, id, group, combination)
NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE_WITH_DEFAULT(Config::MapTreasure, id, weight, ball, ratio_to_level_rewards)

std::shared_ptr<const NewBingoActivityConfig>
NewBingoActivityConfig::Parse(const std::string& path, const std::string& text, engine::Content&) {
    try {
        const nlohmann::json json = nlohmann::json::parse(text).at("basic_config");
        auto config = std::make_shared<NewBingoActivityConfig>();
        config->Read(json);
        json.at("level_config").get_to(config->level_config);
        json.at("win_type_config").get_to(config->win_type_config);
        json.at("map_treasures").get_to(config->map_treasures);
        config->LevelCount = static_cast<int>(config->level_config.size());
        return config;
    } catch (const nlohmann::json::exception& error) {
        engine::LogWarning(path, ": ", error.what());
        return nullptr;
    }
}

const NewBingoActivityConfig::BigLevelConfig& NewBingoActivityConfig::GetLevelData(int level) const {
    return level_config[static_cast<std::size_t>(level % LevelCount)];
}

const NewBingoActivityConfig::SmallLevelConfig&
NewBingoActivityConfig::GetSmallLevelData(int level, int smallLevel) const {
    return GetLevelData(level).small_levels[static_cast<std::size_t>(smallLevel)];
}

int NewBingoActivityConfig::AtCycle(const std::vector<int>& values, int level) const {
    return values[std::min(static_cast<std::size_t>(GetCycle(level)), values.size() - 1)];
}

int NewBingoActivityConfig::GetSmallLevelDifficulty(int level, int smallLevel) const {
    return AtCycle(GetSmallLevelData(level, smallLevel).difficulty, level);
}

int NewBingoActivityConfig::GetSmallLevelWinType(int level, int smallLevel) const {
    return AtCycle(GetSmallLevelData(level, smallLevel).win_type, level);
}

int NewBingoActivityConfig::GetSmallLevelWinGroup(int level, int smallLevel) const {
    return AtCycle(GetSmallLevelData(level, smallLevel).win_group, level);
}

std::vector<NewBingoActivityConfig::Combination>
NewBingoActivityConfig::GetWinCombinationsByGroup(int group) const {
    std::vector<Combination> combinations;
    for (const WinType& type : win_type_config) {
        if (type.group == group)
            combinations.push_back(type.combination);
    }
    return combinations;
}

const NewBingoActivityConfig::WinType* NewBingoActivityConfig::FindWinType(int id) const {
    const auto type = std::ranges::find(win_type_config, id, &WinType::id);
    return type == win_type_config.end() ? nullptr : &*type;
}

int NewBingoActivityConfig::GetWinTypeFromGroupByRandom(int group) const {
    std::vector<int> ids;
    for (const WinType& type : win_type_config) {
        if (type.group == group)
            ids.push_back(type.id);
    }
    return RandomUtility::RandomIndexWithoutRandomGenerator(ids);
}

const NewBingoActivityConfig::MapTreasure& NewBingoActivityConfig::GetMapTreasureByRandom() const {
    std::vector<int> weights;
    for (const MapTreasure& treasure : map_treasures)
        weights.push_back(treasure.weight);
    const int drawn = RandomUtility::RandomIndexByWeightWithoutRandomGenerator(weights);
    return map_treasures[static_cast<std::size_t>(std::max(drawn, 0))];
}
