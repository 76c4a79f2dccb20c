/*
 * Checks the card collections: groups and their cards, prizes, packages and the text file of each
 * season. Most rules compare rows of two tables and report by row. SeasonsHoldTogether instead
 * loads the text of the seasons that the events name and hands it, with a function that takes
 * messages, to four helpers that compare it with the tables or with itself. FaultOfPrize is shared
 * by the wheel and the claw machine.
 */
#include "cards/rules/CardSysConfig.h"
#include "config/check/CommonRules.h"
#include "engine/core/World.h"
#include "tables/ActivityData.h"
#include "tables/CollectCardData.h"
#include "tables/CollectCardGroupData.h"
#include "tables/CollectCardStoreData.h"
#include "tables/FranticSpinData.h"
#include "tables/InfinityMachineData.h"
#include "tables/RewardsData.h"
#include "tables/StoreStampProductData.h"
#include "tables/ZvsCardData.h"
#include "tables/ZvsCardGroupData.h"
#include "utility/StringParsing.h"

#include <algorithm>
#include <set>

namespace content {
namespace {

// The window that shows a prize would list the first of several twice.
std::string FaultOfPrize(const std::vector<RewardsData>& rewards, int id) {
    // An empty text means that the reward has exactly one row, so callers may then look it up
    // without testing for the end. No row at all is a fault too.
    const auto rows = std::ranges::count(rewards, id, &RewardsData::Id);
    return rows == 1 ? ""
                     : "reward " + std::to_string(id) + " must have one row, not " + std::to_string(rows);
}

void WheelPaysSingleRewards(const Table& table) {
    const auto rewards = RowsOf<RewardsData>(table, "Game/GameSetting_Rewards");
    const std::vector<FranticSpinData> cells = RowsOf<FranticSpinData>(table, "FranticSpin");
    for (std::size_t row = 0; row < cells.size(); ++row) {
        for (const std::string& id : StringUtility::Split(cells[row].RewardIds, ';')) {
            // Text that isn't a number is looked up as reward 0.
            const std::string fault = FaultOfPrize(rewards, NumberText::Read<int>(id).value_or(0));
            if (!fault.empty())
                table.Report(row, "RewardIds", fault);
        }
    }
}

// A group without cards would be complete, and pay, from the start.
void GroupsFillAPage(const Table& table) {
    constexpr int kPlaces = 9; // of CardSys/CardsAlbum.json
    const auto cards = RowsOf<ZvsCardData>(table, "ZvsCard");
    const std::vector<ZvsCardGroupData> groups = RowsOf<ZvsCardGroupData>(table, "ZvsCardGroup");
    for (std::size_t row = 0; row < groups.size(); ++row) {
        const auto count = std::ranges::count(cards, groups[row].Id, &ZvsCardData::Group);
        // Both ends count: 9 cards fill the page, while 0 and 10 are reported.
        if (count < 1 || count > kPlaces)
            table.Report(row, "Id", "its page has room for 1 to 9 cards, not " + std::to_string(count));
    }
}

// Views of a reward read the one, payments the other.
void PackagesAreNamedTwice(const Table& table) {
    const auto rewards = RowsOf<RewardsData>(table, "Rewards");
    for (std::size_t row = 0; row < rewards.size(); ++row) {
        // References into the row, not copies.
        const auto& [type, value] = std::tie(rewards[row].RewardType, rewards[row].RewardValue);
        const bool isPackage =
            type == RewardType::CollectCardPackage || type == RewardType::CollectCardPackageGolden;
        // Compares text: for the value 12 only "12" will do, not "012". Rewards of other types may
        // use the parameter as they like.
        if (isPackage && rewards[row].RewardParam != std::to_string(value))
            table.Report(row, "RewardParam", "must be the package's id, as RewardValue");
    }
}

// --- the text of a season, with its tables

using SeasonText = CardSysConfig::BasicConfig;
using Tell = std::function<void(const std::string& problem)>;

void ChallengesCanBeMet(const Table& table, const SeasonText& season, const Tell& tell) {
    const std::size_t groups = RowsOf<ZvsCardGroupData>(table, "ZvsCardGroup").size();
    for (const auto& challenge : season.frenzy_challenge_rewards) {
        // With 10 groups, counts from 1 to 10 pass and 11 is reported. cmp_greater compares signed
        // with unsigned values correctly, where a plain > would convert the signed one.
        if (challenge.collect_count < 1 || std::cmp_greater(challenge.collect_count, groups))
            tell(
                "a challenge of " + std::to_string(challenge.collect_count) +
                " cards would be paid as another one: there are " + std::to_string(groups) + " groups");
    }
}

// Checks both directions of use: gifts must lead to a single reward whose type has a picture, and
// the machine's buttons must name gifts that exist.
void ClawMachineHoldsGifts(const Table& table, const SeasonText& season, const Tell& tell) {
    using enum RewardType;
    // A new type of gift must be added here once it has a picture, or it will be reported.
    constexpr RewardType kWithPicture[] = {
        CollectCardPackage,
        CollectCardPackageGolden,
        CollectCardNormalWild,
        CollectCardFranticWild,
        CollectCardSuperWild};
    const auto rewards = RowsOf<RewardsData>(table, "Game/GameSetting_Rewards");
    for (const auto& gift : season.extra_reward_infos) {
        // The fault is tested first because the branch below dereferences the result of find,
        // which needs the reward's row.
        const std::string fault = FaultOfPrize(rewards, gift.reward_id);
        if (!fault.empty())
            tell(fault);
        else if (const RewardType type =
                     std::ranges::find(rewards, gift.reward_id, &RewardsData::Id)->RewardType;
                 std::ranges::count(kWithPicture, type) == 0)
            tell("the claw machine has no picture for " + std::string(engine::NameOf(type)));
    }
    for (const InfinityMachineData& button : RowsOf<InfinityMachineData>(table, "InfinityMachine")) {
        for (const int id : button.ExtraId) {
            // ExtraId names the id of the gift itself, not the reward_id that the loop above looks
            // up.
            if (std::ranges::count(season.extra_reward_infos, id, &CardSysConfig::ExtraRewardInfo::id) == 0)
                tell("the claw machine has no gift " + std::to_string(id));
        }
    }
}

// Cards of a purchase are shown when the window with its stamp closes.
void PackagesComeWithStamps(const Table& table, const SeasonText& season, const Tell& tell) {
    const auto stamps = RowsOf<StoreStampProductData>(table, "Game/GameSetting_StoreStampProduct");
    for (const auto& info : season.store_reward_infos) {
        // The product is the link: iap_id of the season's text must appear as ProductId among the
        // stamps.
        if (std::ranges::count(stamps, info.iap_id, &StoreStampProductData::ProductId) == 0)
            tell("product " + std::to_string(info.iap_id) + " brings cards, but no stamp");
    }
}

void PackagesExist(const SeasonText& season, const Tell& tell) {
    // A set, so that a missing package is told once even if several purchases and levels name it.
    std::set<int> named;
    for (const auto& info : season.store_reward_infos)
        named.insert(info.package_id);
    for (const auto& info : season.level_up_reward_infos)
        named.insert(info.package_id);
    for (const int id : named) {
        if (std::ranges::count(season.card_package_config, id, &CardSysConfig::CardPackageInfo::id) == 0)
            tell("there is no package " + std::to_string(id));
    }
}

void SeasonsHoldTogether(const Table& table) {
    // Several events may share a bundle; the set has its text loaded and checked once.
    std::set<std::string> bundles;
    for (const ActivityData& event : RowsOf<ActivityData>(table, "Activity")) {
        if (event.Type == ActivityType::CardSeason)
            bundles.insert(event.BundleName);
    }
    for (const std::string& bundle : bundles) {
        // The text is found by the event's bundle name, so renaming a bundle means moving its
        // folder too.
        const std::string path = "Activities/" + bundle + "/CardPackageConfig.txt";
        const auto season = engine::World::Current().content.Load<SeasonText>(path);
        // The problem lies in a text file and has no row or column, so it goes straight to the
        // common list, with the path in front.
        const Tell tell = [&](const std::string& problem) {
            table.all.problems.push_back(path + ": " + problem);
        };
        if (!season)
            return tell("cannot be read");
        ChallengesCanBeMet(table, *season, tell);
        ClawMachineHoldsGifts(table, *season, tell);
        PackagesComeWithStamps(table, *season, tell);
        PackagesExist(*season, tell);
    }
}

// Such a group would be complete, and pay, from the start.
void GroupsHaveCards(const Table& table) {
    const auto cards = RowsOf<CollectCardData>(table, "CollectCard");
    const std::vector<CollectCardGroupData> groups = RowsOf<CollectCardGroupData>(table, "CollectCardGroup");
    for (std::size_t row = 0; row < groups.size(); ++row) {
        // Only an empty group is reported; unlike GroupsFillAPage this sets no upper limit.
        if (std::ranges::count(cards, groups[row].Group, &CollectCardData::Group) == 0)
            table.Report(row, "Group", "no card belongs to it");
    }
}

// The store shows a badge on a package; the purchase brings the cards that the package's rows name.
void BadgesKeepTheirPromises(const Table& table) {
    // Compares what a badge promises, a number of cards with at least so many stars, with the
    // cards that rows of the same package name.
    const auto cards = RowsOf<ZvsCardData>(table, "ZvsCard");
    const auto gifts = RowsOf<CollectCardStoreData>(table, "CollectCardStore");
    for (std::size_t row = 0; row < gifts.size(); ++row) {
        const CollectCardStoreData& badge = gifts[row];
        const auto isPromised = [&](const CollectCardStoreData& gift) {
            // Only a plain card id can count. Other text becomes 0 and is looked up as such.
            const int id = NumberText::Read<int>(gift.CardsWeight).value_or(0);
            const auto card = std::ranges::find(cards, id, &ZvsCardData::Id);
            // The end is ruled out before Level is read. More stars than promised are fine.
            return gift.Id == badge.Id && card != cards.end() && card->Level >= badge.SecurityStarLevel;
        };
        // Goes through the whole table, as a package may have several rows, the badge's own among
        // them. If they name cards of 3, 4 and 5 stars and the badge promises 3 cards of 4 stars,
        // the count is 2 and the row is reported.
        const auto count = std::ranges::count_if(gifts, isPromised);
        if (count < badge.SecurityCardNumber)
            table.Report(
                row,
                "SecurityCardNumber",
                "only " + std::to_string(count) + " of the package's cards have " +
                    std::to_string(badge.SecurityStarLevel) + " stars");
    }
}

// The season's texts are checked along with the table of groups, whose size limits their
// challenges. NumbersRead stands once for each column, so a new column of weights needs its own
// row.
const Rules kRules = {
    {"Activities/ActivitiesSetting_CollectCardStore", BadgesKeepTheirPromises},
    {"Game/GameSetting_CollectCardGroup", GroupsHaveCards},
    {"Activities/ActivitiesSetting_FranticSpin", WheelPaysSingleRewards},
    {"Activities/ActivitiesSetting_ZvsCardGroup", GroupsFillAPage},
    {"Activities/ActivitiesSetting_ZvsCardGroup", SeasonsHoldTogether},
    {"Game/GameSetting_Rewards", PackagesAreNamedTwice},
    {"Game/GameSetting_CardWeightByBet", NumbersRead, "CollectWeight"},
    {"Game/GameSetting_CardWeightByBet", NumbersRead, "CountWeight"},
    {"Game/GameSetting_CardWeightByBet", NumbersRead, "NewPlayerCollectWeight"},
    {"Game/GameSetting_CardWeightByBet", NumbersRead, "NewPlayerCountWeight"},
};

} // namespace
} // namespace content
