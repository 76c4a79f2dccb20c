#include "activities/snakes/rules/NewSnakeLadderConfig.h"

#include "assets/ActivityAssetManager.h"
#include "engine/core/Json.h"
#include "engine/core/Log.h"

#include <algorithm>

using Board = NewSnakeLadderLevelConfig;
using Config = NewSnakeLadderConfig;
NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE_WITH_DEFAULT(Board::DifficultyDegree, min_step, max_step, absolute_min)
NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE_WITH_DEFAULT(
    Board::CellData, cell_index, skip_to, cell_level, weight, img_code)
NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE_WITH_DEFAULT(
    Board, level, proportion_to_ultimate_prize, background_img_code, difficulties, cell_datas)
NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE_WITH_DEFAULT(Config::CellLevel, level, ratio_to_level_rewards, dice)
NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE_WITH_DEFAULT(
    Config::GameDifficultyConfig,
    paid_difficulty_downs,
    use_remove_snakes_all_ladders_weight_down,
    meet_snake_next_reward_weight_up)

std::shared_ptr<const Board>
Board::Parse(const std::string& path, const std::string& text, engine::Content&) {
    try {
        const nlohmann::json json = nlohmann::json::parse(text).at("level_config");
        auto board = std::make_shared<Board>(json.get<Board>());
        board->odd_number_color = engine::ReadColor(json.at("odd_number_color"));
        board->even_number_color = engine::ReadColor(json.at("even_number_color"));
        return board;
    } catch (const std::exception& error) {
        engine::LogWarning(path, ": ", error.what());
        return nullptr;
    }
}

std::shared_ptr<const Config>
Config::Parse(const std::string& path, const std::string& text, engine::Content&) {
    try {
        const nlohmann::json json = nlohmann::json::parse(text).at("basic_config");
        auto config = std::make_shared<Config>();
        config->Read(json);
        json.at("level_config_names").get_to(config->level_config_names);
        json.at("cell_levels").get_to(config->cell_levels);
        json.at("game_difficulty_config").get_to(config->game_difficulty_config);
        config->LevelCount = static_cast<int>(config->level_config_names.size());
        return config;
    } catch (const nlohmann::json::exception& error) {
        engine::LogWarning(path, ": ", error.what());
        return nullptr;
    }
}

std::shared_ptr<const Config> Config::LoadData(const std::string& bundleName) {
    ActivityAssetManager& assets = ActivityAssetManager::Instance();
    const auto basic = assets.LoadAssetFromAssetBundle<Config>(bundleName, "BasicConfig");
    if (!basic)
        return nullptr;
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
    return *boards[static_cast<std::size_t>(level % LevelCount)];
}

const Board::DifficultyDegree& Config::GetDifficultyDegree(int level) const {
    const auto& degrees = GetLevelData(level).difficulties;
    return degrees[std::min(static_cast<std::size_t>(GetCycle(level)), degrees.size() - 1)];
}

int Config::GetDifficultyDownAfterPaid(int level) const {
    const auto& downs = game_difficulty_config.paid_difficulty_downs;
    return downs.empty() ? 0
                         : downs[std::min(static_cast<std::size_t>(level % LevelCount), downs.size() - 1)];
}

const Config::CellLevel& Config::GetCellLevel(int cellLevel) const {
    static const CellLevel kNothing;
    const auto found = std::ranges::find(cell_levels, cellLevel, &CellLevel::level);
    return found == cell_levels.end() ? kNothing : *found;
}
