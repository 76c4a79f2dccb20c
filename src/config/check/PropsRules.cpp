#include "activities/bingo/rules/NewBingoActivityConfig.h"
#include "activities/snakes/rules/NewSnakeLadderConfig.h"
#include "cards/rules/CardSysConfig.h"
#include "config/check/CommonRules.h"
#include "engine/core/World.h"
#include "tables/ActivityData.h"
#include "tables/RewardsData.h"

#include <algorithm>
#include <set>

namespace content {
namespace {

constexpr int kDays = 7; // of a run

// What the texts of both events with props name in tables. What a text tells by itself is checked with every
// load.
class PropsCheck {
public:
    PropsCheck(const Table& schedule, const std::string& bundle)
        : _folder("Activities/" + bundle + "/"),
          _problems(schedule.all.problems),
          _products(RowsOf<IAPCatalogData>(schedule, "Game/GameSetting_IAPCatalog")),
          _rewards(RowsOf<RewardsData>(schedule, "Game/GameSetting_Rewards")) {
        for (const ActivityData& event : RowsOf<ActivityData>(schedule, "Activity")) {
            if (event.Type == ActivityType::CardSeason)
                _seasons.insert("Activities/" + event.BundleName + "/CardPackageConfig.txt");
        }
    }

    void CheckBingo() {
        const auto config = Load<NewBingoActivityConfig>("BasicConfig");
        if (!config)
            return;
        CheckTables(*config, ProductFeature::BingoProp);
        // Only one of two tips would stay.
        for (const NewBingoActivityConfig::MapTreasure& treasure : config->map_treasures) {
            if ((treasure.ball > 0) == (treasure.ratio_to_level_rewards > 0))
                Tell("BasicConfig", "treasure " + std::to_string(treasure.id) + " gives credits or balls");
        }
    }
    void CheckSnakes() {
        const auto config = Load<NewSnakeLadderConfig>("BasicConfig");
        if (!config)
            return;
        CheckTables(*config, ProductFeature::SnakeLadderProp);
        for (const std::string& name : config->level_config_names) {
            const auto board = Load<NewSnakeLadderLevelConfig>(name);
            for (int index = 1; board && index <= board->Destination(); ++index) {
                const int grade = board->Cell(index).cell_level;
                if (std::ranges::count(config->cell_levels, grade, &NewSnakeLadderConfig::CellLevel::level) ==
                    0)
                    Tell(
                        name,
                        "cell " + std::to_string(index) + ": there is no grade " + std::to_string(grade));
            }
        }
    }

private:
    void Tell(const std::string& name, const std::string& problem) {
        _problems.push_back(_folder + name + ".txt: " + problem);
    }

    template <class T>
    std::shared_ptr<const T> Load(const std::string& name) {
        engine::Content& content = engine::World::Current().content;
        const std::size_t before = content.Problems().size();
        const auto loaded = content.Load<T>(_folder + name + T::kExtension);
        _problems.insert(
            _problems.end(),
            content.Problems().begin() + static_cast<std::ptrdiff_t>(before),
            content.Problems().end());
        return loaded;
    }

    void CheckTables(const PropsConfig& config, ProductFeature feature) {
        for (const PropsConfig::ProductConfig& offer : config.product_config) {
            CheckProducts(offer.product_id, feature);
            CheckProducts(offer.product_id_first, feature);
        }
        CheckMissions(config);
        std::vector<std::vector<int>> cards = config.level_card_rewards;
        cards.push_back(config.ultimate_card_rewards);
        for (const std::vector<int>& reward : cards)
            CheckCards(reward[0], reward[1]);
    }

    void CheckMissions(const PropsConfig& config) {
        constexpr int kPassCycle = 4; // the last type
        int typeBefore = kPassCycle;  // the start of a run may count as one
        for (int day = 0; day < kDays; ++day) {
            const PropsConfig::Mission& mission = config.GetMissionDataByDay(day);
            const std::string name = "the mission of day " + std::to_string(day);
            if (mission.start_day != day || mission.end_day != day + 1 || mission.target < 1 ||
                mission.type < 1 || mission.type > kPassCycle)
                Tell("BasicConfig", name + " is missing");
            else if (mission.type == typeBefore)
                Tell("BasicConfig", name + " would take over the progress of the day before");
            typeBefore = mission.type;
            for (const int id : mission.rewards)
                FindReward(id);
        }
    }

    // All three bring the same besides.
    void CheckProducts(const std::vector<std::string>& ids, ProductFeature feature) {
        std::set<float> prices;
        for (std::size_t prop = 0; prop < ids.size(); ++prop) {
            const auto product = std::ranges::find(_products, ids[prop], &IAPCatalogData::ID);
            const std::string begin = std::string(engine::NameOf(feature)) + static_cast<char>('A' + prop);
            if (product == _products.end() || !product->Title.starts_with(begin) ||
                IAPCatalogConfig::GetFeature(product->Title) != feature)
                Tell("BasicConfig", "the title of product " + ids[prop] + " must begin with " + begin);
            else
                prices.insert(product->Price);
        }
        if (prices.size() > 1)
            Tell("BasicConfig", "products " + ids.front() + " to " + ids.back() + " must cost the same");
    }

    const RewardsData* FindReward(int id) {
        const auto reward = std::ranges::find(_rewards, id, &RewardsData::Id);
        if (reward != _rewards.end())
            return &*reward;
        Tell("BasicConfig", "there is no reward " + std::to_string(id));
        return nullptr;
    }

    // Players are told the number before they see the cards.
    void CheckCards(int id, int count) {
        const RewardsData* reward = FindReward(id);
        for (const std::string& path : _seasons) {
            const auto season = engine::World::Current().content.Load<CardSysConfig::BasicConfig>(path);
            if (!reward || !season)
                continue;
            const auto package = std::ranges::find(
                season->card_package_config, reward->RewardValue, &CardSysConfig::CardPackageInfo::id);
            const bool isPackage = reward->RewardType == RewardType::CollectCardPackage ||
                reward->RewardType == RewardType::CollectCardPackageGolden;
            if (!isPackage || package == season->card_package_config.end() ||
                std::cmp_not_equal(package->card_weights.size(), count))
                Tell(
                    "BasicConfig",
                    "reward " + std::to_string(id) + " isn't " + std::to_string(count) + " cards");
        }
    }

    std::string _folder; // of the texts
    std::vector<std::string>& _problems;
    std::vector<IAPCatalogData> _products;
    std::vector<RewardsData> _rewards;
    std::set<std::string> _seasons; // their texts
};

void PropsEventsCanBePlayed(const Table& table) {
    std::set<std::pair<ActivityType, std::string>> bundles;
    const std::vector<ActivityData> events = RowsOf<ActivityData>(table, "Activity");
    for (std::size_t row = 0; row < events.size(); ++row) {
        const ActivityData& event = events[row];
        if (event.Type != ActivityType::NewBingo && event.Type != ActivityType::NewSnakeLadder)
            continue;
        bundles.emplace(event.Type, event.BundleName);
        if (event.EndDate - event.StartDate != kDays * 86'400)
            table.Report(row, "EndDate", "a run lasts 7 days");
        if (event.ActivityValue != std::to_string(event.LevelLimit))
            table.Report(row, "ActivityValue", "must be the LevelLimit");
    }
    for (const auto& [type, bundle] : bundles) {
        // Who tries a live update doesn't have the texts, which come with the event.
        if (!engine::World::Current().content.Read("Activities/" + bundle + "/BasicConfig.txt"))
            continue;
        PropsCheck check(table, bundle);
        type == ActivityType::NewBingo ? check.CheckBingo() : check.CheckSnakes();
    }
}

const Rules kRules = {
    {"Activities/ActivitiesSetting_Activity", PropsEventsCanBePlayed},
};

} // namespace
} // namespace content
