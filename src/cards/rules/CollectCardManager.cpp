/*
 * Draws cards for booked rounds, keeps their ids in CardNeedRevel, and moves them into the album
 * when they are revealed. The album is a list of words, one for each group that has a bit set,
 * which the helpers read into a map, change and write back whole. Credits are added without a save
 * of their own, so both paths that pay hold a SaveOnce around the change of the album and the
 * payment. Rounds come in through the subscription made in Init, which therefore has to run before
 * the first of them.
 */
#include "cards/rules/CollectCardManager.h"

#include "cards/rules/CollectCardConfig.h"
#include "config/MapSettingConfig.h"
#include "core/spin/CoreMachine.h"
#include "engine/core/World.h"
#include "events/CreditsEvents.h"
#include "framework/TovrelEventManager.h"
#include "sdk/analytics/AnalysisManager.h"
#include "userdata/CreditsManager.h"
#include "userdata/SaveOnce.h"
#include "userdata/UserBasicData.h"
#include "userdata/UserMachineData.h"
#include "utility/LCG.h"

#include <bit>
#include <map>
#include <random>

using RandomUtility::RandomIndexByWeight;
using std::to_string;

namespace {

// The saved word of a group: a bit for each card at its Index, one for the reward, and the group's number.
constexpr int kCardMask = 0xFFFFF, kRewardBit = 1 << 20, kGroupOffset = 21;

// Group 3 with the cards at Index 0 and 2 is 3 << 21 | 5, or 6291461. Shifted right by 21, it
// gives the key 3 again.
std::map<int, int> Progress() { // words by group
    std::map<int, int> words;
    for (const int word : UserBasicData::Instance().CardCollection.Get())
        words[word >> kGroupOffset] = word;
    return words;
}

int GetWord(int group) {
    // The map is a temporary: a group without a word gets one that holds just its number, and
    // asking for it saves nothing.
    return Progress().try_emplace(group, group << kGroupOffset).first->second;
}

// Adds bits and never clears any. The words of other groups are written back as they were, in the
// order of their groups.
void SetBits(int group, int bits) {
    std::map<int, int> words = Progress();
    words[group] = GetWord(group) | bits;
    std::vector<int>& saved = *UserBasicData::Instance().CardCollection;
    saved.clear();
    for (const auto& [id, word] : words)
        saved.push_back(word);
}

int CountCards(int word) {
    // Without the mask, the reward's bit and the group's number would count as cards.
    return std::popcount(static_cast<unsigned>(word & kCardMask));
}

int SizeOf(int group) {
    return static_cast<int>(CollectCardConfig::Instance().GetCardsOfGroup(group).size());
}

// Of the highest weight that isn't 0; -1 if all are.
int Last(const std::vector<int>& weights) {
    // Weights {5, 3, 0} give 1. An empty list starts at -1 and never enters the loop.
    int last = static_cast<int>(weights.size()) - 1;
    while (last >= 0 && weights[static_cast<std::size_t>(last)] == 0)
        --last;
    return last;
}

const CollectCardData* DrawCard(int star, IRandomGenerator& generator) {
    const std::vector<const CollectCardData*> cards = CollectCardConfig::Instance().GetCardsByStar(star);
    // One weight for each card, in the same order, so that the drawn index fits both lists.
    std::vector<int> weights;
    for (const CollectCardData* card : cards)
        weights.push_back(card->Weight);
    // A star without cards gives null, and then nothing is drawn from the generator.
    return cards.empty() ? nullptr : cards[static_cast<std::size_t>(RandomIndexByWeight(generator, weights))];
}

void Pay(std::int64_t credits) {
    CreditsManager::Instance().AddCredits(
        static_cast<std::uint64_t>(credits), CreditsChangeSource::CollectCard, /*save=*/false);
}

// Repeats count here as well: two cards with Id 7 and Star 2 give "7,7," and Star2 = 2.
void Report(const std::vector<RevealedCard>& cards) {
    std::string ids;
    std::map<std::string, int> stars;
    for (const RevealedCard& revealed : cards) {
        ids += to_string(revealed.card->Id) + ",";
        ++stars["Star" + to_string(revealed.card->Star)];
    }
    AnalysisManager::Instance().CollectCard(ids, stars);
}

} // namespace

void CollectCardManager::Init() {
    engine::Status& status = engine::World::Current().status;
    status.Add(this, "albumCards", [this] { return GetTotalCollectCount(); });
    status.Add(this, "cardsToReveal", [this] { return GetNeedRevealCardNumber(); });
    spinFollowers.bookRound.Add(this, &CollectCardManager::OnBookRound);
}

// --- cards from rounds

// Whoever reveals nothing stays one, and has the cards of new players.
bool CollectCardManager::IsNewPlayer() const {
    return GetTotalCollectCount() < MapSettingConfig::Instance().Read("NewPlayerCollectCardCount", 3);
}

// A round that is played again, since it was cut off, ends with the same seed of its machine, and so brings
// the same cards. The seeds of two rounds may be too much alike to draw from.
void CollectCardManager::OnBookRound(const BookedRound& round) {
    LCG generator(std::mt19937(UserMachineData::Instance().MachineSeed(round.machine))());
    TryCollectCard(round.bet, generator);
}

std::vector<const CollectCardData*>
CollectCardManager::TryCollectCard(std::uint64_t bet, IRandomGenerator& generator) {
    const CollectCardWeights weights = CardWeightByBetConfig::Instance().GetWeightsByBet(bet, IsNewPlayer());
    std::vector<const CollectCardData*> cards;
    // The drawn index is itself the number of cards, so counts of {70, 20, 10} bring none, one or
    // two. Each card draws its star first, then a card of that star, and may repeat an earlier
    // one. A star without cards uses up its turn.
    for (int rest = RandomIndexByWeight(generator, weights.counts); rest > 0; --rest) {
        if (const CollectCardData* card =
                DrawCard(RandomIndexByWeight(generator, weights.stars), generator)) {
            cards.push_back(card);
            // Just the id is kept. The album, and with it IsNewPlayer, doesn't change before
            // RevelCard.
            UserBasicData::Instance().CardNeedRevel->push_back(card->Id);
        }
    }
    return cards;
}

int CollectCardManager::GetMaxStarByBet(std::uint64_t bet) const {
    const CollectCardWeights weights = CardWeightByBetConfig::Instance().GetWeightsByBet(bet, IsNewPlayer());
    // Index 0 of the counts means no card, so a last index of 0 or -1 gives 0. Counts {50, 50}
    // with stars {0, 60, 30, 0} give 2.
    return Last(weights.counts) > 0 ? std::max(Last(weights.stars), 0) : 0;
}

// --- revealing

int CollectCardManager::GetNeedRevealCardNumber() const {
    return static_cast<int>(UserBasicData::Instance().CardNeedRevel->size());
}

std::vector<RevealedCard> CollectCardManager::RevelCard() {
    const int before = GetTotalCollectCount();
    // Must live until the list is emptied, the cards are in the album and the repeats are paid;
    // otherwise a save could hold one without the others.
    const SaveOnce once;
    std::vector<RevealedCard> cards;
    // The list is emptied as a whole, so ids that the table no longer knows are gone too. Of two
    // equal new cards in it, the first enters the album and the second pays.
    for (const int id : std::exchange(*UserBasicData::Instance().CardNeedRevel, {})) {
        if (const CollectCardData* card = CollectCardConfig::Instance().Find(id)) // content may drop some
            cards.push_back({card, AddCard(*card)});
    }
    if (cards.empty())
        return cards;
    Report(cards);
    // Just cards that are new to the album change the total: three cards with one repeat, on top
    // of 10, are told as 2 added and 12 in all.
    if (const int total = GetTotalCollectCount(); total != before)
        AnalysisManager::Instance().ItemChange(
            1,
            "AddCard",
            static_cast<std::uint64_t>(total - before),
            static_cast<std::uint64_t>(total),
            /*add=*/true);
    return cards;
}

bool CollectCardManager::AddCard(const CollectCardData& card) {
    // Has to be asked before SetBits, after which each card would look like a repeat.
    const bool hasCollected = IsCardCollect(card);
    if (hasCollected)
        Pay(card.Reward);
    else
        SetBits(card.Group, 1 << card.Index);
    return hasCollected;
}

// --- groups

bool CollectCardManager::CollectGroupReward(int group) {
    // Also makes sure that the group has a row, which the payment below reads without asking
    // again.
    if (!CanCollectGroupReward(group))
        return false;
    const SaveOnce once;
    // With this bit set the group can't be collected again, so it pays once.
    SetBits(group, kRewardBit);
    Pay(CollectCardGroupConfig::Instance().Find(group)->Reward);
    std::map<std::string, std::string> groups;
    for (const CollectCardGroupData& row : CollectCardGroupConfig::Instance().Rows())
        groups["Group" + to_string(row.Group)] =
            to_string(GetCollectNumByGroup(row.Group)) + "/" + to_string(SizeOf(row.Group));
    AnalysisManager::Instance().CollectCardGroupReward(group, groups);
    TovrelEventManager::instance().Raise(CollectingCoinsEffectEvent{-1});
    return true;
}

bool CollectCardManager::CanCollectGroupReward(int group) const {
    // The row is looked for first, since a group that no table knows has 0 of 0 cards and would
    // pass as complete.
    return CollectCardGroupConfig::Instance().Find(group) && !CollectedGroupReward(group) &&
        GetCollectNumByGroup(group) == SizeOf(group);
}

bool CollectCardManager::CollectedGroupReward(int group) const {
    return GetWord(group) & kRewardBit;
}

bool CollectCardManager::IsCardCollect(const CollectCardData& card) const {
    // The shift comes before the mask: 6291461 >> 2 ends in a 1, so the card at Index 2 is there;
    // at Index 1 it ends in a 0. Index must stay below 20, where the reward's bit lies.
    return GetWord(card.Group) >> card.Index & 1;
}

int CollectCardManager::GetCollectNumByGroup(int group) const {
    return CountCards(GetWord(group));
}

int CollectCardManager::GetTotalCollectCount() const {
    int count = 0;
    for (const auto& [group, word] : Progress())
        count += CountCards(word);
    return count;
}
