/*
 * Turns lists of rewards into payments. AddReward opens packs, merges if asked, moves cards to the
 * end and then looks up each reward in kAddReward, whose function hands it to the system that owns
 * it. GetRewardsById makes such lists from the table, and AddRewardById joins both and can queue
 * the new total of credits for the displays. GetNextCreditsHistory hands these totals out in the
 * order of payment.
 */
#include "progress/rules/RewardsManager.h"

#include "activities/bingo/rules/NewBingoActivity.h"
#include "activities/rules/ActivityManager.h"
#include "activities/snakes/rules/NewSnakeLadderActivity.h"
#include "cards/rules/CardSeasonActivity.h"
#include "cards/rules/SummaryHold.h"
#include "config/NumericalInflationController.h"
#include "core/features/RTPCtrlManager.h"
#include "progress/rules/BuffManager.h"
#include "progress/rules/VIPSystem.h"
#include "sdk/analytics/AnalysisManager.h"
#include "social/rules/ClubManager.h"
#include "userdata/CreditsManager.h"
#include "userdata/SaveOnce.h"
#include "userdata/UserBasicData.h"
#include "utility/StringParsing.h"

namespace {

// The parameter names the source of the credits; a text that names none counts as None. Saving is
// left to the SaveOnce in AddReward.
void AddCredits(const RewardNode& reward) {
    const auto source = TypeUtility::GetEnumFromString(reward.RewardParam, CreditsChangeSource::None);
    CreditsManager::Instance().AddCredits(
        static_cast<std::uint64_t>(reward.RewardValue), source, /*save=*/false);
}

// Cards, and what brings some, are for the open season. Without one they are lost. Whoever gives them opens
// the summary when he has shown his rewards.
template <void (*add)(CardSeasonActivity& season, const RewardNode& reward)>
void AddToSeason(const RewardNode& reward) {
    auto* season = ActivityManager::Opened<CardSeasonActivity>();
    if (!season)
        return;
    // Lasts to the end of the function and so covers the whole of add.
    const SummaryHold hold;
    add(*season, reward);
}

// The parameter holds the card's id. The value isn't read, so one reward adds one card, and an id
// that the table doesn't know adds nothing.
void AddCard(CardSeasonActivity& season, const RewardNode& reward) {
    const int id = NumberText::Read<int>(reward.RewardParam).value_or(0);
    if (const ZvsCardData* card = CardSysConfig::Instance().GetCardDataById(id))
        season.AddCards({card}, /*add=*/true);
}

void AddCardPackage(CardSeasonActivity& season, const RewardNode& reward) {
    season.OpenCardPackage(NumberText::Read<int>(reward.RewardParam).value_or(0), /*add=*/true);
}

// The rarity is fixed when compiling, so each instance is a plain function that fits AddToSeason,
// and three kinds of reward share this code.
template <ZvsCardRarity rarity>
void AddWildCard(CardSeasonActivity& season, const RewardNode& reward) {
    season.AddWildCard(rarity, reward.RewardValue); // seconds
}

void AddFranticSpin(CardSeasonActivity& season, const RewardNode& reward) {
    season.AddFranticSpin(static_cast<int>(reward.RewardValue));
}

// Dice and balls are for the open event, too.
template <class Activity>
void AddDice(const RewardNode& reward) {
    if (auto* event = ActivityManager::Opened<Activity>())
        event->AddDice(static_cast<int>(reward.RewardValue));
}

// What pays each kind of reward. Kinds without a line pay nothing.
constexpr struct {
    RewardType type;
    // A plain pointer, so a lambda in the table can't capture anything; what it needs must come
    // from the reward or from a singleton.
    void (*add)(const RewardNode& reward);
} kAddReward[] = {
    {RewardType::Credits, AddCredits},
    {RewardType::LuckyCount,
     [](const RewardNode& reward) {
         RTPCtrlManager::Instance().AddLucky(reward.RewardValue, /*save=*/false);
     }},
    {RewardType::ExpBoostBuff,
     [](const RewardNode& reward) {
         // The value is in hours, AddBuff takes seconds: 2 becomes 7200.
         BuffManager::Instance().AddBuff(BuffId::Exp2X, reward.RewardValue * 3600);
     }},
    {RewardType::WheelBonus,
     [](const RewardNode& reward) {
         *UserBasicData::Instance().FreeWheelBonus += static_cast<int>(reward.RewardValue);
     }},
    {RewardType::VipExp,
     [](const RewardNode& reward) {
         VIPSystem::Instance().AddVIPPoint(static_cast<int>(reward.RewardValue), /*save=*/false);
     }},
    {RewardType::CollectCard, AddToSeason<AddCard>},
    {RewardType::CollectCardPackage, AddToSeason<AddCardPackage>},
    {RewardType::CollectCardPackageGolden, AddToSeason<AddCardPackage>},
    {RewardType::CollectCardNormalWild, AddToSeason<AddWildCard<ZvsCardRarity::Normal>>},
    {RewardType::CollectCardFranticWild, AddToSeason<AddWildCard<ZvsCardRarity::Golden>>},
    {RewardType::CollectCardSuperWild, AddToSeason<AddWildCard<ZvsCardRarity::Both>>},
    {RewardType::FranticSpin, AddToSeason<AddFranticSpin>},
    {RewardType::SnakeLadderDice, AddDice<NewSnakeLadderActivity>},
    {RewardType::BingoBall, AddDice<NewBingoActivity>},
    {RewardType::ClubPoints,
     [](const RewardNode& reward) {
         const int points = static_cast<int>(reward.RewardValue);
         ClubManager::Instance().AddClubPoints(points, reward.RewardDesc);
         AnalysisManager::Instance().GetRewardAboutClub("ClubPoints", points);
     }},
    {RewardType::ClubExperienceCard,
     [](const RewardNode& reward) {
         const int days = static_cast<int>(reward.RewardValue);
         ClubManager::Instance().AddExperienceCard(days, reward.RewardDesc);
         AnalysisManager::Instance().GetRewardAboutClub("ClubCard", days);
     }},
};

} // namespace

// Packs are opened first, so that their content takes part in merging and sorting like the rest.
// With merging, credits 100, a card and a pack with credits 50 are paid as credits 150, then the
// card.
void RewardsManager::AddReward(const std::vector<RewardNode>& rewards, bool merge) {
    std::vector<RewardNode> all = Unpack(rewards);
    if (merge)
        all = Merge(all);
    // Stable, so within the cards and within the others the order of the list stays.
    std::ranges::stable_partition(all, [](const RewardNode& reward) { return !IsCard(reward.RewardType); });
    // Stands before the first change and lives until the last reward is paid, so the whole list
    // falls within one SaveOnce.
    const SaveOnce once;
    // A list counts as one gift, however long it is; an empty one, as from an unknown id, doesn't
    // count.
    if (!all.empty())
        UserBasicData::Instance().CountGift();
    for (const RewardNode& reward : all) {
        // A kind without a line pays nothing, but its event is still raised below. Listeners can
        // thus handle kinds that this table doesn't know.
        const auto* line =
            std::ranges::find(kAddReward, reward.RewardType, [](const auto& entry) { return entry.type; });
        if (line != std::end(kAddReward))
            line->add(reward);
        ActivitySpecialReward.Raise(reward);
    }
}

// The history gets the total, not the gain: a player with 1000 who wins 500 leaves 1500 in the
// queue. If the credits didn't change, nothing is queued, or a display would take a total without
// a gain for its next one.
void RewardsManager::AddRewardById(int id, bool storeHistory, bool merge) {
    const CreditsManager& credits = CreditsManager::Instance();
    const std::uint64_t before = credits.Credits();
    AddReward(GetRewardsById(id), merge);
    if (storeHistory && credits.Credits() != before)
        _historyCreditsList.push_back(static_cast<std::int64_t>(credits.Credits()));
}

std::vector<RewardNode> RewardsManager::GetRewardsById(int id) const {
    std::vector<RewardNode> rewards;
    // Several rows may share an id and make up one reward together, so the search goes on after
    // the first; their order in the table is kept.
    for (const RewardsData& row : Rows()) {
        if (row.Id != id)
            continue;
        // Filled by position: a new field in the middle of RewardNode would shift these values.
        rewards.push_back({row.Id, row.RewardType, row.RewardValue, row.RewardParam, row.RewardDesc});
        // Replaces the value in the list only; the row keeps its own, so each call starts from the
        // table's number.
        if (row.IsNumericalInflation)
            rewards.back().RewardValue = NumericalInflationController::Instance()
                                             .InflateCredits(InflatioType::Rewards, row.RewardValue)
                                             .Truncate<std::int64_t>();
    }
    return rewards;
}

// Credits 100, card A, credits 50 and card B become credits 150, card A, card B. The sum stands at
// the place of the first of its kind and keeps all its other fields.
std::vector<RewardNode> RewardsManager::Merge(const std::vector<RewardNode>& rewards) {
    std::vector<RewardNode> merged;
    for (const RewardNode& reward : rewards) {
        const auto same = std::ranges::find(merged, reward.RewardType, &RewardNode::RewardType);
        // Cards are added even if their kind is there: their ids are in the parameter, and a
        // merged one would lose its own.
        if (same == merged.end() || IsCard(reward.RewardType))
            merged.push_back(reward);
        else
            same->RewardValue += reward.RewardValue;
    }
    return merged;
}

// Decides what Merge leaves apart and what AddReward pays last. FranticSpin needs a season as
// well, but isn't listed: its values can be added up, and it is paid ahead of the cards. A new
// kind that is told apart by its parameter belongs here.
bool RewardsManager::IsCard(RewardType type) {
    switch (type) {
    case RewardType::CollectCard:
    case RewardType::CollectCardPackage:
    case RewardType::CollectCardPackageGolden:
    case RewardType::CollectCardNormalWild:
    case RewardType::CollectCardFranticWild:
    case RewardType::CollectCardSuperWild:
        return true;
    default:
        return false;
    }
}

// Looks at the first of its kind only, so a list with credits 100 and 50 gives 100 unless it was
// merged before. 0 can also mean that there is none.
std::int64_t RewardsManager::GetRewardValueByType(const std::vector<RewardNode>& rewards, RewardType type) {
    const auto reward = std::ranges::find(rewards, type, &RewardNode::RewardType);
    return reward == rewards.end() ? 0 : reward->RewardValue;
}

std::int64_t RewardsManager::GetNextCreditsHistory() {
    // -1 can't be mistaken for a total that was reached, while 0 could.
    if (_historyCreditsList.empty())
        return -1;
    const std::int64_t credits = _historyCreditsList.front();
    _historyCreditsList.pop_front();
    return credits;
}

// With what is in packs in their place. Packs within packs stay closed.
std::vector<RewardNode> RewardsManager::Unpack(const std::vector<RewardNode>& rewards) const {
    std::vector<RewardNode> all;
    for (const RewardNode& reward : rewards) {
        // The pack itself leaves the list and so raises no event of its own. One that comes out of
        // another pack stays in it, but has no line in kAddReward.
        if (reward.RewardType != RewardType::RewardPack) {
            all.push_back(reward);
            continue;
        }
        for (const std::string& part : StringUtility::Split(reward.RewardParam, ';')) {
            const std::vector<std::string> item = StringUtility::Split(part);
            const auto id = NumberText::Read<int>(item.front());
            const auto count = NumberText::Read<int>(item.back());
            // With a single entry, front and back are the same text and would read as both id and
            // count; the size rules this out. A bad part is skipped, and the other parts of the
            // pack still pay.
            if (item.size() != 2 || !id || !count) {
                engine::LogWarning(
                    "\"", part, "\" in a pack of rewards isn't an id and a count; it pays nothing");
                continue;
            }
            // Asked once for each part, so all copies have the same values. A count of 3 for an id
            // with two rows adds six rewards; a count of 0 or less adds none.
            const std::vector<RewardNode> content = GetRewardsById(*id);
            for (int i = 0; i < *count; ++i)
                all.insert(all.end(), content.begin(), content.end());
        }
    }
    return all;
}
