#pragma once
#include "activities/props/rules/PropsConfig.h"
#include "engine/core/Geometry.h"

#include <memory>

namespace engine {
class Content;
}

// A board. Cells are counted from 1 on and stand in their order.
struct NewSnakeLadderLevelConfig {
    static constexpr const char* kExtension = ".txt";
    static std::shared_ptr<const NewSnakeLadderLevelConfig>
    Parse(const std::string& path, const std::string& text, engine::Content&); // null if it has no end

    struct DifficultyDegree { // rolls that a player needs
        int min_step = 0, max_step = 0;
        int absolute_min = 0; // below which max_step doesn't fall, whatever he buys
    };
    struct CellData {
        bool IsLadder() const { return skip_to > cell_index; }                // its foot
        bool IsSnake() const { return skip_to >= 0 && skip_to < cell_index; } // its head

        int cell_index = 0;
        int skip_to = -1; // the other end of its snake or ladder; -1 without one
        int cell_level = 0;
        int weight = 0; // in the draw of the next roll
        int img_code = 0;
    };

    void Read(const nlohmann::json& json);
    void FindFaults(const PropsConfig::Refuse& refuse) const;

    int Destination() const { return static_cast<int>(cell_datas.size()); }
    const CellData& Cell(int index) const { return cell_datas[static_cast<std::size_t>(index - 1)]; }

    double proportion_to_ultimate_prize = 0; // its prize, as a share of the final prize
    int background_img_code = 0;
    engine::Color odd_number_color, even_number_color;
    std::vector<DifficultyDegree> difficulties; // by cycle
    std::vector<CellData> cell_datas;
};

// Everything that a designer decides about snakes and ladders: the text "BasicConfig" in the event's bundle,
// and those of the boards, which together are a cycle.
struct NewSnakeLadderConfig : PropsConfig {
    static constexpr const char* kExtension = ".txt";
    static std::shared_ptr<const NewSnakeLadderConfig>
    Parse(const std::string& path, const std::string& text, engine::Content&); // without the boards
    // Null if anything is missing.
    static std::shared_ptr<const NewSnakeLadderConfig> LoadData(const std::string& bundleName);

    struct CellLevel { // what boxes of a grade give: credits or dice
        int level = 0;
        double ratio_to_level_rewards = 0; // a share of the board's prize
        int dice = 0;
    };
    struct GameDifficultyConfig {
        std::vector<int> paid_difficulty_downs;            // by board: rolls that a purchase saves
        int use_remove_snakes_all_ladders_weight_down = 0; // weight of ladders while there are no snakes
        int meet_snake_next_reward_weight_up = 0;          // more for boxes, after a snake
    };

    void Read(const nlohmann::json& json);
    void FindFaults(const Refuse& refuse) const;

    const NewSnakeLadderLevelConfig& GetLevelData(int level) const;
    const NewSnakeLadderLevelConfig::DifficultyDegree& GetDifficultyDegree(int level) const;
    int GetDifficultyDownAfterPaid(int level) const;
    const CellLevel& GetCellLevel(int cellLevel) const; // gives nothing if there is no such grade

    std::vector<std::string> level_config_names;
    std::vector<CellLevel> cell_levels;
    GameDifficultyConfig game_difficulty_config;
    std::vector<std::shared_ptr<const NewSnakeLadderLevelConfig>> boards; // in the order of their names
};
