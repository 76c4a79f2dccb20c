#include "activities/bingo/rules/NewBingoActivityConfig.h"

#include "activities/props/rules/PropsText.h"
#include "utility/RandomUtility.h"

using Config = NewBingoActivityConfig;
NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE_WITH_DEFAULT(Config::SmallLevelConfig, difficulty, win_type, win_group)
NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE_WITH_DEFAULT(Config::BigLevelConfig, proportion_to_ultimate, small_levels)
NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE_WITH_DEFAULT(Config::WinType, id, group, combination)
NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE_WITH_DEFAULT(Config::MapTreasure, id, weight, ball, ratio_to_level_rewards)

namespace {

constexpr int kCells = 25, kFreeCell = 12;

int NumbersOf(const Config::WinType& type) {
    return static_cast<int>(type.combination.size() - std::ranges::count(type.combination, kFreeCell));
}

} // namespace

std::shared_ptr<const NewBingoActivityConfig>
NewBingoActivityConfig::Parse(const std::string& path, const std::string& text, engine::Content& content) {
    return ReadPropsText<NewBingoActivityConfig>(path, text, "basic_config", content);
}

void NewBingoActivityConfig::Read(const nlohmann::json& json) {
    PropsConfig::Read(json);
    json.at("level_config").get_to(level_config);
    json.at("win_type_config").get_to(win_type_config);
    json.at("map_treasures").get_to(map_treasures);
    LevelCount = static_cast<int>(level_config.size());
}

void NewBingoActivityConfig::FindFaults(const Refuse& refuse) const {
    PropsConfig::FindFaults(refuse);
    if (!CanDraw(map_treasures))
        refuse("map_treasures: no treasure can be drawn");
    for (const WinType& type : win_type_config) {
        const auto isCell = [](int cell) { return cell >= 0 && cell < kCells; };
        if (type.id < 0 || type.id > 255 || FindWinType(type.id) != &type ||
            !std::ranges::all_of(type.combination, isCell) || NumbersOf(type) == 0)
            refuse("pattern " + std::to_string(type.id) + " is none");
    }
    for (int level = 0; level < LevelCount; ++level) {
        const auto& smallLevels = level_config[static_cast<std::size_t>(level)].small_levels;
        if (smallLevels.empty())
            refuse("level " + std::to_string(level) + " has no cards");
        for (std::size_t i = 0; i < smallLevels.size(); ++i) {
            const std::string fault = FaultOf(smallLevels[i]);
            if (!fault.empty())
                refuse("card " + std::to_string(i) + " of level " + std::to_string(level) + ": " + fault);
        }
    }
}

std::string NewBingoActivityConfig::FaultOf(const SmallLevelConfig& card) const {
    // Numbers that would complete a pattern early don't come at all: there must be enough others.
    constexpr int kMostBalls = 30;
    const auto& [difficulties, types, groups] = card;
    if (difficulties.empty() || types.empty() || groups.empty())
        return "it needs difficulty, win_type and win_group";
    const auto of = [](const std::vector<int>& values, std::size_t cycle) {
        return values[std::min(cycle, values.size() - 1)];
    };
    for (std::size_t cycle = 0; cycle < std::max({difficulties.size(), types.size(), groups.size()});
         ++cycle) {
        int patterns = 0, most = 0; // numbers that one of them needs
        for (const WinType& type : win_type_config) {
            if (type.group == of(groups, cycle) && (of(types, cycle) < 0 || type.id == of(types, cycle))) {
                ++patterns;
                most = std::max(most, NumbersOf(type));
            }
        }
        if (patterns == 0)
            return "its group doesn't have its pattern";
        if (of(difficulties, cycle) < most || of(difficulties, cycle) > kMostBalls)
            return "its pattern takes " + std::to_string(most) + " to 30 balls";
    }
    return "";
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
    return map_treasures[static_cast<std::size_t>(drawn)];
}
