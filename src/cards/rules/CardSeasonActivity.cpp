/*
 * Runs the player's card season: purchases, level-ups and spins bring packages, whose cards add to
 * the collection and bring stars, spins and credits. The three sources meet in OpenCardPackage,
 * which hands the drawn cards to AddCards; that updates _seasonUserData, raises the events and
 * saves. OpenActivity has to load the config and decode the saved data before this can work.
 * SetGetCardWays has to come before each package, because AddCards reports whatever source was set
 * last.
 */
#include "cards/rules/CardSeasonActivity.h"

#include "cards/rules/SummaryHold.h"
#include "config/MachineUnlockSettingConfig.h"
#include "core/spin/CoreMachine.h"
#include "engine/core/World.h"
#include "events/ProgressEvents.h"
#include "events/StoreEvents.h"
#include "framework/NetworkTimeHelper.h"
#include "framework/TovrelEventManager.h"
#include "sdk/analytics/AnalysisManager.h"
#include "store/rules/StoreManager.h"
#include "userdata/CreditsManager.h"
#include "userdata/IAPData.h"
#include "userdata/SaveOnce.h"
#include "userdata/UserBasicData.h"
#include "utility/Decimal.h"
#include "utility/NumberText.h"
#include "utility/RandomUtility.h"

#include <algorithm>

namespace {

constexpr const char* kPackage = "CardPackage"; // token of a purchase: the package that was shown with it

CardSysConfig& Config() {
    return CardSysConfig::Instance();
}

UserBasicData& Player() {
    return UserBasicData::Instance();
}

std::uint64_t Now() {
    return NetworkTimeHelper::Instance().GetNowTimeStamp();
}

std::string NameOfRarity(const ZvsCardData& card) {
    return std::string(engine::NameOf(CardSysConfig::GetCardRarity(card)));
}

} // namespace

// --- the season

bool CardSeasonActivity::OpenActivity() {
    // Without the season's config nothing is decoded or subscribed, so no handler can run against
    // missing data.
    if (!Config().LoadDatas(ActivityData.BundleName))
        return false;
    _seasonUserData = CardSysSeasonUserDataManager::Decode(*Player().CardSysSeasonDataBytes);
    RefreshWildCards();
    StoreManager::Instance().NotePurchaseEvent.Add(
        this, [this](IAPData& purchase) { NotePurchase(purchase); });
    spinFollowers.bookRound.Add(this, &CardSeasonActivity::OnBookRound);
    TovrelEventManager& events = TovrelEventManager::instance();
    events.AddListener(this, &CardSeasonActivity::OnBuySuccess);
    events.AddListener(this, &CardSeasonActivity::OnUserLevelUp);
    engine::Status& status = engine::World::Current().status;
    status.Add(this, "cards", [this] { return _seasonUserData.collectedCards.size(); });
    status.Add(this, "cardStars", [this] { return _seasonUserData.starCount; });
    status.Add(this, "cardSpins", [this] { return _seasonUserData.franticSpin; });
    return ActivityBase::OpenActivity();
}

void CardSeasonActivity::CloseActivity() {
    // The key is replaced by kNoTicker in the same step, so a second close cannot unregister an
    // old key.
    TickPool::Instance().UnRegisterTicker(std::exchange(_wildKey, TickPool::kNoTicker));
    ActivityBase::CloseActivity();
}

bool CardSeasonActivity::IsFirstOpen() const {
    // A stamp older than the season's start means the player has not begun this season. FreshData
    // moves the stamp to the present time.
    return Player().CardSysSeasonStartTimeStamp < static_cast<std::uint64_t>(ActivityData.StartDate);
}

void CardSeasonActivity::FreshData() {
    Player().CardSysSeasonStartTimeStamp = Now();
    ResetData();
}

void CardSeasonActivity::ResetData() {
    // Clears the whole record, the cycle and any unpaid challenges included, not just the cards.
    _seasonUserData = {};
    Save();
}

void CardSeasonActivity::TestSetCounters(int stars, int spins, int cycle) {
    _seasonUserData.starCount = stars;
    _seasonUserData.franticSpin = spins;
    _seasonUserData.cycle = cycle;
    Save();
}

void CardSeasonActivity::TestRefreshClawMachine() {
    _seasonUserData.useClawMachineStamp = 0;
    Save();
}

void CardSeasonActivity::Save() {
    // The record is encoded into the player's data before that is saved, and listeners are told
    // last, when both agree.
    Player().CardSysSeasonDataBytes = CardSysSeasonUserDataManager::Encode(_seasonUserData);
    Player().Save();
    onDataChanged.Raise();
}

void CardSeasonActivity::CloseFirstOpen() {
    _seasonUserData.firstOpenAtThisCycle = false;
    Save();
}

// --- where packages come from

// The player gets what he was shown, whenever he has paid.
void CardSeasonActivity::NotePurchase(IAPData& purchase) const {
    if (const auto* info = Config().GetStoreRewardInfo(purchase.LocalItemId))
        purchase.tokens[kPackage] = std::to_string(info->package_id);
}

void CardSeasonActivity::OnBuySuccess(const BuySuccessEvent& event) {
    // A purchase without the token had no package noted for it, so there is nothing to open.
    const auto token = event.Purchase->tokens.find(kPackage);
    if (token == event.Purchase->tokens.end())
        return;
    // Unreadable text becomes 0, and the lookup below decides whether that id names a package.
    const int id = NumberText::Read<int>(token->second).value_or(0);
    const auto* package = Config().GetCardPackageInfoById(id);
    if (!package)
        return;
    const SummaryHold hold; // until the store has shown the purchase
    SetGetCardWays(GetCardWays::Purchase, event.Purchase->LocalItemId);
    OpenCardPackage(id, /*add=*/true);
    onGetStoreCards.Raise(package->IsGolden() ? ZvsCardRarity::Golden : ZvsCardRarity::Normal);
}

// A round that was cut off is played again, and brings its level again.
void CardSeasonActivity::OnUserLevelUp(const LevelupEvent& event) {
    if (Player().IsInRound)
        _reachedLevels.push_back(event.NewLevel);
    else
        OpenLevelUpPackage(event.NewLevel);
}

void CardSeasonActivity::OpenLevelUpPackage(int level) {
    const auto* info = Config().GetLevelUpRewardInfoByUserLevel(level);
    if (!info)
        return;
    SetGetCardWays(GetCardWays::LevelUp, std::to_string(level));
    OpenCardPackage(info->package_id, /*add=*/true);
}

void CardSeasonActivity::OnBookRound(const BookedRound& round) {
    const SummaryHold hold; // what the round has won is still being shown
    const SaveOnce once;
    // The list is emptied before the first package opens, so a level added meanwhile goes into a
    // fresh list and cannot disturb this loop.
    for (const int level : std::exchange(_reachedLevels, {}))
        OpenLevelUpPackage(level);
    // The bet and the spin are counted before the check, so this round already helps towards a
    // package.
    _seasonUserData.betAmountValue += round.bet;
    ++_seasonUserData.betSpinTimes;
    CheckBetAddCardPackage(round.machine);
    Save();
}

void CardSeasonActivity::CheckBetAddCardPackage(const std::string& machine) {
    const CardSysConfig::BasicConfig& config = Config().Basic();
    // A failed check leaves both counters as they are. Once the least number of spins is reached,
    // every further round draws again until a package is given.
    if (_seasonUserData.betSpinTimes < config.least_spin_times)
        return;
    // Both ends count, so that a chance of 10 % is 11 in 100, and none is 1 in 100.
    if (config.get_package_possibility < RandomUtility::RandomRangeWithoutRandomGenerator(0, 100))
        return;
    const auto* package = Config().GetBestPackageByValue(_seasonUserData.betAmountValue);
    if (!package)
        return;
    _seasonUserData.betSpinTimes = 0;
    // Only the package's value is taken off: 1300 less a package of 1000 leaves 300 for the next.
    // The amount is unsigned, so this relies on the chosen package not being worth more than it.
    _seasonUserData.betAmountValue -= static_cast<std::uint64_t>(package->value);
    SetGetCardWays(
        GetCardWays::Spin,
        std::to_string(MachineUnlockSettingConfig::Instance().GetMachineIdByName(machine)));
    OpenCardPackage(package->id, /*add=*/true);
}

void CardSeasonActivity::SetGetCardWays(GetCardWays ways, const std::string& param) {
    _getCardWays = ways;
    _getWaysParam = param;
}

AddCardResult CardSeasonActivity::OpenCardPackage(int packageId, bool add) {
    AddCardResult result = AddCards(Config().OpenCardPackageById(packageId), add);
    // Raised even when the package held no cards, a case in which AddCards raises nothing.
    onPackageOpened.Raise();
    return result;
}

// --- cards

AddCardResult CardSeasonActivity::AddCards(const std::vector<const ZvsCardData*>& cards, bool add) {
    AddCardResult result;
    if (cards.empty())
        return result;
    const SaveOnce once;
    // Groups and golden cards are noted before anything changes, because what this batch completes
    // is found by comparing with them afterwards.
    const std::vector<int> completeBefore = CompleteGroups();
    const int goldenBefore = GoldenCount();
    for (const ZvsCardData* card : cards) {
        const std::string rarity = NameOfRarity(*card), group = std::to_string(card->Group);
        AnalysisManager::Instance().TrackCardSys(
            "Qandor_CollectCard",
            {.str0 = rarity,
             .str1 = group,
             .str2 = std::string(engine::NameOf(_getCardWays)),
             .integer0 = card->Id});
        // The collection grows within the loop, so a package that holds the same missing card
        // twice gives one new card and then stars for the second.
        if (IsCardCollected(card->Id)) {
            result.starCount += card->StarValue;
            AnalysisManager::Instance().TrackCardSys(
                "Qandor_SplitCard",
                {.str0 = rarity,
                 .str1 = group,
                 .integer0 = card->Id,
                 .integer1 = card->StarValue,
                 .integer2 = _seasonUserData.starCount + result.starCount});
        } else {
            result.newCards.push_back(card);
            // The value is the mark that CanCardShowNew reads. It starts as false, and
            // RefreshCardsNewState sets it later.
            _seasonUserData.collectedCards[card->Id] = false;
        }
        // Stands apart from the test above, so a golden card brings its spins even when it came
        // before.
        if (CardSysConfig::GetCardRarity(*card) == ZvsCardRarity::Golden) {
            result.spinTimes += card->SpinValue;
            AnalysisManager::Instance().TrackCardSys(
                "Qandor_FSpinCreate",
                {.str0 = rarity,
                 .str2 = "card",
                 .str3 = std::to_string(card->Id),
                 .integer1 = card->SpinValue,
                 .integer2 = _seasonUserData.franticSpin + result.spinTimes});
        }
    }
    result.commingCards = cards;
    _seasonUserData.starCount += result.starCount;
    _seasonUserData.franticSpin += result.spinTimes;

    std::vector<int> completed = CompleteGroups();
    // Leaves only the groups that this batch has completed, so that no group is paid twice for the
    // same set.
    std::erase_if(completed, [&](int group) { return std::ranges::count(completeBefore, group) > 0; });
    onAddCard.Raise(result, add || _addResultSwitch);
    // Counted before CheckAllCollected, which may empty the collection.
    int golden = GoldenCount();
    if (!completed.empty()) {
        PayGroups(completed);
        // After a full album the collection is empty, so the challenges are checked against the
        // number of all golden cards instead.
        if (CheckAllCollected())
            golden = static_cast<int>(Config().GetCardDatas(false, true).size());
        onGroupsComplete.Raise(completed);
    }
    CheckFrenzyChallenge(goldenBefore, golden);
    Save();
    return result;
}

bool CardSeasonActivity::IsCardCollected(int cardId) const {
    return _seasonUserData.collectedCards.count(cardId) > 0;
}

bool CardSeasonActivity::CanCardShowNew(int cardId) const {
    const auto card = _seasonUserData.collectedCards.find(cardId);
    return card != _seasonUserData.collectedCards.end() && card->second;
}

void CardSeasonActivity::RefreshCardsNewState(const std::vector<int>& newCards) {
    // Sets the mark of every collected card: those in the list get it, the others lose it. Ids not
    // yet collected are not added.
    for (auto& [id, isNew] : _seasonUserData.collectedCards)
        isNew = std::ranges::count(newCards, id) > 0;
    Save();
}

std::vector<int> CardSeasonActivity::GetCollectedCardIds(bool normal, bool golden) const {
    std::vector<int> ids;
    for (const auto& [id, isNew] : _seasonUserData.collectedCards) {
        // Each flag admits one kind: golden cards depend on golden, the rest on normal.
        if (Config().CheckGoldenCardById(id) ? golden : normal)
            ids.push_back(id);
    }
    return ids;
}

bool CardSeasonActivity::IsGroupComplete(int groupId) const {
    // A group without cards counts as complete. As that holds before and after a batch, AddCards
    // never pays for it.
    return std::ranges::all_of(
        Config().GetCardDatasByGroupId(groupId, ZvsCardRarity::Both),
        [this](const ZvsCardData* card) { return IsCardCollected(card->Id); });
}

std::vector<int> CardSeasonActivity::CompleteGroups() const {
    std::vector<int> groups;
    for (const ZvsCardGroupData& group : Config().GetCardGroupDatas()) {
        if (IsGroupComplete(group.Id))
            groups.push_back(group.Id);
    }
    return groups;
}

void CardSeasonActivity::PayGroups(const std::vector<int>& groups) {
    std::uint64_t credits = 0;
    for (const int group : groups) {
        const std::uint64_t reward = Config().GetCardGroupRewardsById(group);
        credits += reward;
        AnalysisManager::Instance().TrackCardSys(
            "Qandor_CompleteCardAlbum",
            {.str0 = std::to_string(group), .integer0 = static_cast<int>(reward)}); // its low 32 bits
    }
    CreditsManager::Instance().AddCredits(credits, CreditsChangeSource::Card_Album);
}

bool CardSeasonActivity::CheckAllCollected() {
    if (std::cmp_less(_seasonUserData.collectedCards.size(), Config().CardCount()))
        return false;
    // -1 stands for the present cycle, so the prize has to be worked out before the cycle goes up
    // below.
    CreditsManager::Instance().AddCredits(GetFinalReward(-1), CreditsChangeSource::Card_Album);
    // Only the collection and its marks start again; stars and spins stay with the player.
    _seasonUserData.collectedCards.clear();
    _seasonUserData.firstOpenAtThisCycle = true;
    _seasonUserData.gotFrenzyChallenge = 0;
    // Listeners get the cycle just finished: with 0 stored, the event carries 0 and 1 is kept.
    const int cycle = _seasonUserData.cycle++;
    onAllComplete.Raise(cycle);
    return true;
}

std::uint64_t CardSeasonActivity::GetFinalReward(int cycle) const {
    const float factor = Config().GetFactor(cycle < 0 ? _seasonUserData.cycle : cycle);
    // Multiplied as Decimal, because a float cannot hold large prizes exactly; any fraction is cut
    // off.
    return (Decimal(Config().GetFinalPrize()) * Decimal::FromSingle(factor)).Truncate();
}

// --- challenges

void CardSeasonActivity::CheckFrenzyChallenge(int lastCount, int currentCount) {
    if (lastCount >= currentCount)
        return;
    for (const CardSysConfig::CollectReward& challenge : Config().Basic().frenzy_challenge_rewards) {
        // The old count is left out and the new one included: going from 3 to 6 reaches the
        // targets 4, 5 and 6, so no target is entered twice for one climb.
        if (challenge.collect_count > lastCount && challenge.collect_count <= currentCount)
            _seasonUserData.preCollectedFrenzyChallenges.push_back(
                challenge.collect_count + Config().CardGroupCount() * _seasonUserData.cycle);
    }
    onFrenzyChallengeRefresh.Raise(currentCount);
}

void CardSeasonActivity::CollectFrenzyChallenges() {
    const SaveOnce once;
    std::vector<RewardNode> paid;
    // Taking the list out first means that each entry is paid at most once.
    for (const int entry : std::exchange(_seasonUserData.preCollectedFrenzyChallenges, {})) {
        // Undoes the cycle offset added in CheckFrenzyChallenge: with 20 groups, target 5 in cycle
        // 2 is stored as 45, and 44 % 20 + 1 gives 5. Subtracting 1 first keeps target 20 from
        // becoming 0. Targets have to lie between 1 and the number of groups.
        const int target = (entry - 1) % Config().CardGroupCount() + 1;
        const auto& challenges = Config().Basic().frenzy_challenge_rewards;
        const auto challenge =
            std::ranges::find(challenges, target, &CardSysConfig::CollectReward::collect_count);
        // An entry whose target is no longer in the config is dropped without pay.
        if (challenge == challenges.end())
            continue;
        _seasonUserData.franticSpin += challenge->freespin_times;
        paid.push_back(
            {.RewardType = RewardType::FranticSpin,
             .RewardValue = challenge->freespin_times,
             .RewardParam = "",
             .RewardDesc = "FRANTIC SPIN TIMES"});
        AnalysisManager::Instance().TrackCardSys(
            "Qandor_FSpinCreate",
            {.str2 = "Challenge", .str3 = "Challenge", .integer1 = _seasonUserData.franticSpin});
    }
    // Counts one gift for the whole collection, however many challenges it pays.
    if (!paid.empty())
        UserBasicData::Instance().CountGift();
    Save();
    if (!paid.empty())
        onFrenzyChallengesPaid.Raise(paid);
}

void CardSeasonActivity::RefreshCheckedFrenzyChallenges() {
    _seasonUserData.gotFrenzyChallenge = GoldenCount();
    Save();
}
