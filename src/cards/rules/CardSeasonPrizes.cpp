// What stars, turns of the wheel and wild cards are good for.
#include "cards/rules/CardSeasonActivity.h"
#include "framework/NetworkTimeHelper.h"
#include "progress/rules/RewardsManager.h"
#include "sdk/analytics/AnalysisManager.h"
#include "userdata/CreditsManager.h"
#include "userdata/SaveOnce.h"
#include "userdata/UserBasicData.h"
#include "utility/NumberText.h"
#include "utility/RandomUtility.h"
#include "utility/StringParsing.h"

namespace {

// A full day from the last use, not until the next midnight: used at 18:00, the machine is ready
// again at 18:00 the day after.
constexpr std::uint64_t kClawMachinePause = 24 * 3600; // seconds

std::uint64_t Now() {
    return NetworkTimeHelper::Instance().GetNowTimeStamp();
}

} // namespace

// --- the claw machine

std::uint64_t CardSeasonActivity::GetCanUseClawMachineTimeStamp() const {
    // The stamp is that of the last use. One of 0 gives 86400, which is long past, so nothing
    // holds the machine back.
    return _seasonUserData.useClawMachineStamp + kClawMachinePause;
}

// Both refusals come before anything changes, and both carry CoolDown; only the description tells
// them apart. The pause is checked first, so a player who also lacks stars hears of the pause.
ConsumeStarResult CardSeasonActivity::ConsumeStar(int index) {
    if (Now() < GetCanUseClawMachineTimeStamp())
        return {ConsumeStarResultType::CoolDown, "Cooling down.", {}};
    CardSysConfig& config = CardSysConfig::Instance();
    const int cost = config.GetInfinityMachineDataByIndex(index).StarCost;
    if (_seasonUserData.starCount < cost)
        return {ConsumeStarResultType::CoolDown, "Not enough stars.", {}};
    // Lives until the return, so that stars, stamp, credits and extra reward go into one save.
    const SaveOnce once;
    // Set before AddReward, as the extra reward may bring cards, and these are reported with the
    // way that is set when they come.
    SetGetCardWays(GetCardWays::ClawMachine, "");
    const std::uint64_t credits = config.GetInfinityRewardsByIndex(index);
    // Tracked before the stars are taken: with 50 stars and a cost of 20 it reports 20 and 50, and
    // 30 are left afterwards.
    AnalysisManager::Instance().TrackCardSys(
        "Qandor_ClawMachine",
        {.str0 = std::to_string(index), .integer1 = cost, .integer2 = _seasonUserData.starCount});
    _seasonUserData.starCount -= cost;
    // Stars and stamp change before anything is paid. A reward that calls back in here thus finds
    // the price paid and the pause begun.
    _seasonUserData.useClawMachineStamp = Now();
    CreditsManager::Instance().AddCredits(credits, CreditsChangeSource::Card_ClawMachine, /*save=*/false);

    ConsumeStarExtraReward extra{RewardType::None, 0, credits};
    // Without an extra the reward stays at type None and id 0, and the credits alone are the
    // prize.
    if (const auto* info = config.GetExtraInfoByInfinityMachineButtonIndexWithWeight(index)) {
        RewardsManager& rewards = RewardsManager::Instance();
        const std::vector<RewardNode> nodes = rewards.GetRewardsById(info->reward_id);
        extra.rewardId = info->reward_id;
        // Only the first node names the type for analytics and the result; AddReward below still
        // gets all of them.
        extra.type = nodes.empty() ? RewardType::None : nodes.front().RewardType;
        rewards.AddReward(nodes, /*merge=*/true);
    }
    AnalysisManager::Instance().TrackCardSys(
        "Qandor_ClawMachineCreate",
        {.str2 = std::string(engine::NameOf(extra.type)),
         .integer0 = extra.rewardId,
         .integer1 = static_cast<int>(credits)}); // its low 32 bits
    Save();
    return {ConsumeStarResultType::Success, "Consume stars success.", extra};
}

// --- the wheel

FranticSpinResult CardSeasonActivity::GetFranticSpinResult() {
    FranticSpinResult result;
    const FranticSpinData* cell = CardSysConfig::Instance().GetFranticSpinDataByRandomWithWeight();
    // Nothing has been taken yet, so a wheel without a drawable cell costs no turn. The caller
    // sees id 0 and no nodes.
    if (_seasonUserData.franticSpin < 1 || !cell)
        return result;
    const SaveOnce once;
    AnalysisManager::Instance().TrackCardSys("Qandor_FranticSpin", {.integer2 = _seasonUserData.franticSpin});
    SetGetCardWays(GetCardWays::FranticSpin, "");
    // A cell can name several rewards, of which one is drawn: "12;15" gives 12 or 15. Text that is
    // no number gives 0.
    const std::vector<std::string> rewards = StringUtility::Split(cell->RewardIds, ';');
    result.id = cell->Id;
    result.rewardId =
        NumberText::Read<int>(RandomUtility::RandomIndexWithoutRandomGenerator(rewards)).value_or(0);
    result.nodes = RewardsManager::Instance().GetRewardsById(result.rewardId);
    // Taken before the reward is added, since that may bring turns itself: of 3 turns 2 are left,
    // and a reward of one more makes it 3 again.
    --_seasonUserData.franticSpin;
    RewardsManager::Instance().AddReward(result.nodes, /*merge=*/true);
    if (!result.nodes.empty())
        AnalysisManager::Instance().TrackCardSys(
            "Qandor_FranticSpinCreate",
            {.str2 = std::string(engine::NameOf(result.nodes.front().RewardType)),
             .integer0 = result.rewardId,
             .integer1 = static_cast<int>(result.nodes.front().RewardValue)}); // its low 32 bits
    Save();
    return result;
}

std::vector<FranticSpinResult> CardSeasonActivity::GetAllFranticSpinResults() {
    const SaveOnce once;
    // Fixed before the loop, because rewards can raise the counter. With 3 turns, one of which
    // brings 2 more, there are 3 results and 2 turns stay for later.
    const int turns = _seasonUserData.franticSpin;
    if (turns > 0)
        AnalysisManager::Instance().TrackCardSys("Qandor_FranticSpin_CA", {.integer2 = turns});
    std::vector<FranticSpinResult> results;
    _addResultSwitch = true;
    for (int i = 0; i < turns; ++i)
        results.push_back(GetFranticSpinResult());
    _addResultSwitch = false;
    return results;
}

void CardSeasonActivity::AddFranticSpin(int spinTimes) {
    _seasonUserData.franticSpin += spinTimes;
    Save();
}

// --- wild cards

std::vector<std::uint64_t>& CardSeasonActivity::WildCards(ZvsCardRarity rarity) {
    // Both, and whatever else is neither Normal nor Golden, means the super cards.
    switch (rarity) {
    case ZvsCardRarity::Normal:
        return _seasonUserData.normalWildCards;
    case ZvsCardRarity::Golden:
        return _seasonUserData.goldenWildCards;
    case ZvsCardRarity::Both:
        break;
    }
    return _seasonUserData.superWildCards;
}

const std::vector<std::uint64_t>& CardSeasonActivity::GetWildCardsByRarity(ZvsCardRarity rarity) const {
    // The cast only lets the two share one switch; WildCards changes nothing itself. The result is
    // the live list, so it changes when cards are added, used or over.
    return const_cast<CardSeasonActivity*>(this)->WildCards(rarity);
}

// Looks at the lists and not at the clock: a card that has ended counts until RefreshWildCards
// drops it.
bool CardSeasonActivity::HasWildCard(bool normal, bool golden, bool super) const {
    return (normal && !_seasonUserData.normalWildCards.empty()) ||
        (golden && !_seasonUserData.goldenWildCards.empty()) ||
        (super && !_seasonUserData.superWildCards.empty());
}

void CardSeasonActivity::AddWildCard(ZvsCardRarity rarity, std::int64_t seconds) {
    std::vector<std::uint64_t>& cards = WildCards(rarity);
    // Negative seconds count as 0. Such a card ends at once, and RefreshWildCards below drops it
    // again, after it was counted for analytics.
    const std::uint64_t end = Now() + static_cast<std::uint64_t>(std::max<std::int64_t>(seconds, 0));
    // UseWildCard and RefreshTicker look only at the front, so each list must stay sorted: 200
    // goes between 100 and 300.
    cards.insert(std::ranges::upper_bound(cards, end), end); // the first to end comes first
    AnalysisManager::Instance().TrackCardSys(
        "Qandor_WildCard",
        {.str0 = std::string(engine::NameOf(rarity)),
         .str2 = std::string(engine::NameOf(_getCardWays)),
         .integer0 = static_cast<int>(_seasonUserData.normalWildCards.size()),
         .integer1 = static_cast<int>(_seasonUserData.goldenWildCards.size()),
         .integer2 = static_cast<int>(_seasonUserData.superWildCards.size())});
    RefreshWildCards();
}

void CardSeasonActivity::UseWildCard(ZvsCardRarity rarity, int cardId) {
    std::vector<std::uint64_t>& cards = WildCards(rarity);
    const ZvsCardData* card = CardSysConfig::Instance().GetCardDataById(cardId);
    if (cards.empty() || !card)
        return;
    const SaveOnce once;
    // Spends the card that would end first. The reference into the record isn't used after this,
    // as AddCards may complete the album and change the record.
    cards.erase(cards.begin());
    const std::string kind(engine::NameOf(rarity));
    SetGetCardWays(GetCardWays::Wild, kind);
    AnalysisManager::Instance().TrackCardSys("Qandor_ClickWild", {.str0 = kind});
    UserBasicData::Instance().CountGift();
    AddCards({card}, /*add=*/true);
    // The spent card may have been the one that the ticker waits for; it now waits for the next.
    RefreshTicker();
}

void CardSeasonActivity::RefreshWildCards() {
    for (auto* cards :
         {&_seasonUserData.normalWildCards,
          &_seasonUserData.goldenWildCards,
          &_seasonUserData.superWildCards})
        std::erase_if(*cards, [now = Now()](std::uint64_t end) { return end <= now; });
    // Also saves when no card was dropped: AddWildCard relies on this for its new one.
    Save();
    RefreshTicker();
}

void CardSeasonActivity::RefreshTicker() {
    // 0 means that none was found. One ticker serves all three lists: with fronts of 500 and 300
    // and an empty third list it waits for 300.
    std::uint64_t first = 0;
    for (const auto* cards :
         {&_seasonUserData.normalWildCards,
          &_seasonUserData.goldenWildCards,
          &_seasonUserData.superWildCards})
        if (!cards->empty() && (first == 0 || cards->front() < first))
            first = cards->front();
    // A working ticker isn't stopped here. When it ends, OnWildOverDue finds nothing to drop and
    // clears the key.
    if (first == 0)
        return;
    TickPool& pool = TickPool::Instance();
    const auto end = [this] { OnWildOverDue(); };
    if (pool.IsTickerWorking(_wildKey))
        pool.UpdateTicker(_wildKey, first, end);
    else
        _wildKey = pool.RegisterTicker(first, end);
}

// The ticker ends only after this.
void CardSeasonActivity::OnWildOverDue() {
    // Cleared first, or RefreshTicker would find the old ticker still working and move its end,
    // and the next card would lose its ticker when this one goes.
    _wildKey = TickPool::kNoTicker;
    RefreshWildCards();
}
