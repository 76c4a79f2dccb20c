/*
 * Turns the event's texts into settings and boards, looks for faults in them, and answers what
 * holds at a given level. Read fills a struct from JSON, and FindFaults passes what is wrong to a
 * callback. LoadData joins the two: it adds the boards to a copy of the settings in the order of
 * their names, and one missing board voids the whole. The getters rely on that order, as they turn
 * a running level into a place in the list.
 */
#include "activities/snakes/rules/NewSnakeLadderConfig.h"

#include "activities/props/rules/PropsText.h"
#include "assets/ActivityAssetManager.h"
#include "engine/core/Log.h"

#include <algorithm>
#include <limits>

using Board = NewSnakeLadderLevelConfig;
using Config = NewSnakeLadderConfig;
// Keys in the texts are the members' own names, so renaming a member changes the format. An absent
// key leaves the default: a cell without skip_to keeps -1. The colours aren't listed, as
// Board::Read converts them itself.
NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE_WITH_DEFAULT(Board::DifficultyDegree, min_step, max_step, absolute_min)
NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE_WITH_DEFAULT(
    Board::CellData, cell_index, skip_to, cell_level, weight, img_code)
NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE_WITH_DEFAULT(
    Board, proportion_to_ultimate_prize, background_img_code, difficulties, cell_datas)
NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE_WITH_DEFAULT(Config::CellLevel, level, ratio_to_level_rewards, dice)
NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE_WITH_DEFAULT(
    Config::GameDifficultyConfig,
    paid_difficulty_downs,
    use_remove_snakes_all_ladders_weight_down,
    meet_snake_next_reward_weight_up)

namespace {

constexpr int kNever = std::numeric_limits<int>::max();

// From each cell to the last one. Pieces may stand anywhere when snakes come back.
std::vector<int> FewestRolls(const Board& board) {
    constexpr int kSides = 6;
    const int destination = board.Destination();
    std::vector<int> rolls(board.cell_datas.size(), kNever);
    if (!rolls.empty())
        rolls.back() = 0;
    // Goes over the board until nothing improves, as snakes lead back to cells whose count may
    // still change. A landing counts from the other end of its snake or ladder. On 20 plain cells
    // that all have weight, cell 1 needs 4 rolls: 6, 6, 6 and 1.
    for (bool hasChanged = true; hasChanged;) {
        hasChanged = false;
        for (int from = 1; from < destination; ++from) {
            for (int index = from + 1; index <= std::min(from + kSides, destination); ++index) {
                const Board::CellData& cell = board.Cell(index);
                const int end = cell.skip_to == -1 ? index : cell.skip_to;
                const int more = rolls[static_cast<std::size_t>(end - 1)];
                int& fewest = rolls[static_cast<std::size_t>(from - 1)];
                // kNever has to be ruled out before 1 is added, or the sum would overflow.
                if (cell.weight > 0 && more != kNever && more + 1 < fewest) {
                    fewest = more + 1;
                    hasChanged = true;
                }
            }
        }
    }
    return rolls;
}

} // namespace

std::shared_ptr<const Board>
Board::Parse(const std::string& path, const std::string& text, engine::Content& content) {
    return ReadPropsText<Board>(path, text, "level_config", content);
}

void Board::Read(const nlohmann::json& json) {
    json.get_to(*this);
    odd_number_color = engine::ReadColor(json.at("odd_number_color"));
    even_number_color = engine::ReadColor(json.at("even_number_color"));
}

void Board::FindFaults(const PropsConfig::Refuse& refuse) const {
    const int destination = Destination();
    for (int index = 1; index <= destination; ++index) {
        // Bound by position: the names must follow the order of members in CellData.
        const auto& [number, skipTo, level, weight, picture] = Cell(index);
        if (number != index || weight < 0)
            return refuse("cell " + std::to_string(index) + " is missing, or weighs less than nothing");
        if (skipTo == -1)
            continue;
        // The range is tested before Cell(skipTo) is read. A cell that leads to itself fails too,
        // since its target has a skip_to. Chains are barred because a planned roll follows only
        // one jump.
        if (skipTo < 1 || skipTo > destination || Cell(skipTo).skip_to != -1 || index == destination)
            return refuse(
                "cell " + std::to_string(index) +
                ": snakes and ladders lead from any cell but the last one to "
                "one that has none");
    }
    // Uses skip_to as an index, so it has to come after the checks above.
    const std::vector<int> rolls = FewestRolls(*this);
    // The size is tested first: without cells there is no maximum to take.
    if (destination < 2 || std::ranges::max(rolls) == kNever)
        return refuse("the last cell can't be reached from everywhere");
    for (const DifficultyDegree& degree : difficulties) {
        if (degree.min_step > degree.max_step || degree.max_step < rolls.front())
            refuse("difficulties: it takes " + std::to_string(rolls.front()) + " rolls or more");
    }
    if (difficulties.empty())
        refuse("difficulties: there are none");
}

std::shared_ptr<const Config>
Config::Parse(const std::string& path, const std::string& text, engine::Content& content) {
    return ReadPropsText<Config>(path, text, "basic_config", content);
}

void Config::Read(const nlohmann::json& json) {
    PropsConfig::Read(json);
    json.at("level_config_names").get_to(level_config_names);
    json.at("cell_levels").get_to(cell_levels);
    json.at("game_difficulty_config").get_to(game_difficulty_config);
    LevelCount = static_cast<int>(level_config_names.size());
}

void Config::FindFaults(const Refuse& refuse) const {
    PropsConfig::FindFaults(refuse);
    for (const CellLevel& box : cell_levels) { // one in ten gives dice
        if (box.level > 0 && (box.ratio_to_level_rewards <= 0 || box.dice < 1))
            refuse("cell_levels: boxes of grade " + std::to_string(box.level) + " need credits and dice");
    }
    const auto& difficulty = game_difficulty_config;
    if (std::min(
            difficulty.use_remove_snakes_all_ladders_weight_down,
            difficulty.meet_snake_next_reward_weight_up) < 0)
        refuse("game_difficulty_config: no cell weighs less than nothing");
}

std::shared_ptr<const Config> Config::LoadData(const std::string& bundleName) {
    ActivityAssetManager& assets = ActivityAssetManager::Instance();
    const auto basic = assets.LoadAssetFromAssetBundle<Config>(bundleName, "BasicConfig");
    if (!basic)
        return nullptr;
    // A copy, because the loaded settings are const and the boards are still to be added.
    auto config = std::make_shared<Config>(*basic);
    for (const std::string& name : config->level_config_names) {
        config->boards.push_back(assets.LoadAssetFromAssetBundle<Board>(bundleName, name));
        if (!config->boards.back()) {
            engine::LogWarning(bundleName, " lacks the board ", name, ": its event stays closed");
            return nullptr;
        }
    }
    return config;
}

const Board& Config::GetLevelData(int level) const {
    // Levels run on through the cycles: with 5 boards, level 7 is played on boards[2].
    return *boards[static_cast<std::size_t>(level % LevelCount)];
}

const Board::DifficultyDegree& Config::GetDifficultyDegree(int level) const {
    const auto& degrees = GetLevelData(level).difficulties;
    // Later cycles stay at the last degree: with 3 of them, cycle 5 takes degrees[2]. On an empty
    // list size() - 1 would wrap, which is why FindFaults refuses one.
    return degrees[std::min(static_cast<std::size_t>(GetCycle(level)), degrees.size() - 1)];
}

int Config::GetDifficultyDownAfterPaid(int level) const {
    const auto& downs = game_difficulty_config.paid_difficulty_downs;
    // Goes by the board's place in its cycle. Boards past the end of the list share the last
    // entry: with 2 entries, the third board takes downs[1].
    return downs.empty() ? 0
                         : downs[std::min(static_cast<std::size_t>(level % LevelCount), downs.size() - 1)];
}

const Config::CellLevel& Config::GetCellLevel(int cellLevel) const {
    // Static, because a reference to it is returned.
    static const CellLevel kNothing;
    const auto found = std::ranges::find(cell_levels, cellLevel, &CellLevel::level);
    return found == cell_levels.end() ? kNothing : *found;
}
