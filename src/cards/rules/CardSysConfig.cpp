/*
 * Loads the tables of a card season from its bundle and answers from them: rows by id, random
 * draws, credits and picture paths. LoadDatas replaces all tables together or none, and every
 * other method only reads them. Rows are handed out as pointers into the tables, so they hold only
 * as long as the tables do. Opening a package takes two draws for each card, first its tier and
 * then a card of that tier. Before the first successful load the tables are empty, and look-ups by
 * id find nothing.
 */
#include "cards/rules/CardSysConfig.h"

#include "assets/ActivityAssetManager.h"
#include "config/NumericalInflationController.h"
#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "net/ServerConfig.h"
#include "utility/RandomUtility.h"

#include <algorithm>

// Members of the text have the names of the fields; those that are missing keep their first value.
using Config = CardSysConfig;
// A new field of these structs is read only once it is also named here. The macros stand outside
// the unnamed namespace, so that the JSON library finds them through the namespace of the types.
// The parts come before BasicConfig, whose conversion needs theirs.
NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE_WITH_DEFAULT(
    Config::CardPackageInfo, id, value, level, card_weights, ignore)
NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE_WITH_DEFAULT(Config::CollectReward, collect_count, freespin_times)
NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE_WITH_DEFAULT(Config::ExtraRewardInfo, id, reward_id, weight)
NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE_WITH_DEFAULT(Config::StoreRewardInfo, iap_id, package_id)
NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE_WITH_DEFAULT(Config::LevelUpRewardInfo, priority, level_target, package_id)
NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE_WITH_DEFAULT(
    Config::BasicConfig,
    card_package_config,
    frenzy_challenge_rewards,
    rewards,
    least_spin_times,
    get_package_possibility,
    factors,
    extra_reward_infos,
    store_reward_infos,
    level_up_reward_infos)

namespace {

// Stands before the names of the four sheets, as in "ActivitiesSetting_ZvsCard". The text in
// kCardPackageConfig is loaded by its bare name.
constexpr const char* kConfigPrefix = "ActivitiesSetting_";
constexpr const char* kInfinityConfigName = "InfinityMachine";
constexpr const char* kZvsCardConfigName = "ZvsCard";
constexpr const char* kZvsCardGroupConfigName = "ZvsCardGroup";
constexpr const char* kFranticSpinName = "FranticSpin";
constexpr const char* kCardPackageConfig = "CardPackageConfig";
constexpr const char* kCardRewardImageDir = "CardSys/RewardImages/";

// The field may be a member pointer or a function of the row. The first match wins if a value
// occurs twice. The result points into rows, which must therefore outlive it; the callers here
// pass the tables themselves.
template <class Rows, class Value, class Field>
auto* FindIn(const Rows& rows, const Value& value, Field field) {
    const auto row = std::ranges::find(rows, value, field);
    return row == rows.end() ? nullptr : &*row;
}

// Null if none has a weight.
template <class T, class Weight>
const T* DrawByWeight(const std::vector<const T*>& items, Weight weight) {
    // Built in the order of items, so that the index drawn from the weights is also that of the
    // item.
    std::vector<int> weights;
    for (const T* item : items)
        weights.push_back(std::invoke(weight, *item));
    const int drawn = RandomUtility::RandomIndexByWeightWithoutRandomGenerator(weights);
    return drawn < 0 ? nullptr : items[static_cast<std::size_t>(drawn)];
}

// Takes the plain amount from a table. A result must not go through here again, or it would be
// inflated twice.
std::uint64_t Inflate(std::int64_t credits) {
    return NumericalInflationController::Instance().InflateCredits(InflatioType::Rewards, credits).Truncate();
}

} // namespace

std::shared_ptr<const CardSysConfig::BasicConfig>
CardSysConfig::BasicConfig::Parse(const std::string& path, const std::string& text, engine::Content&) {
    // Both steps can throw: parse on broken text, get on a member of the wrong type. Either way
    // the result is null with a warning, never a half-filled config.
    try {
        return std::make_shared<BasicConfig>(nlohmann::json::parse(text).get<BasicConfig>());
    } catch (const nlohmann::json::exception& error) {
        engine::LogWarning(path, ": ", error.what());
        return nullptr;
    }
}

bool CardSysConfig::LoadDatas(const std::string& bundleName) {
    // The first parameter is there only for its type, from which Asset is deduced. The members
    // themselves aren't touched until all tables have proved good.
    const auto load = [&]<class Asset>(std::shared_ptr<const Asset>&, const std::string& name) {
        return ActivityAssetManager::Instance().LoadAssetFromAssetBundle<Asset>(bundleName, name);
    };
    const std::string prefix = kConfigPrefix;
    auto infinity = load(_infinityMachineDatas, prefix + kInfinityConfigName);
    auto cards = load(_zvsCardDatas, prefix + kZvsCardConfigName);
    auto groups = load(_zvsCardGroupDatas, prefix + kZvsCardGroupConfigName);
    auto wheel = load(_franticSpinDatas, prefix + kFranticSpinName);
    auto basic = load(_basicConfig, kCardPackageConfig);
    // Cards and groups must also have rows, as there is no album without them. The other tables
    // may be empty: a wheel without cells, for one, just yields no draw.
    if (!infinity || !cards || !groups || !wheel || !basic || cards->DataArray.empty() ||
        groups->DataArray.empty()) {
        engine::LogWarning(bundleName, " lacks some of its tables: its card season stays closed");
        return false;
    }
    // Nothing from here on can turn the load down. The name changes along with the tables, because
    // PathOf builds the paths of their pictures from it. Rows of the last season must no longer be
    // used after this.
    _bundleName = bundleName;
    _infinityMachineDatas = std::move(infinity);
    _zvsCardDatas = std::move(cards);
    _zvsCardGroupDatas = std::move(groups);
    _franticSpinDatas = std::move(wheel);
    _basicConfig = std::move(basic);
    return true;
}

// --- cards and groups

const ZvsCardData* CardSysConfig::GetCardDataById(int id) const {
    return FindIn(_zvsCardDatas->DataArray, id, &ZvsCardData::Id);
}

const ZvsCardGroupData* CardSysConfig::GetCardGroupDataById(int id) const {
    return FindIn(GetCardGroupDatas(), id, &ZvsCardGroupData::Id);
}

const CardSysConfig::CardPackageInfo* CardSysConfig::GetCardPackageInfoById(int id) const {
    return FindIn(_basicConfig->card_package_config, id, &CardPackageInfo::id);
}

CardSysConfig::Cards CardSysConfig::GetCardDatas(bool normal, bool golden) const {
    Cards cards;
    for (const ZvsCardData& card : _zvsCardDatas->DataArray) {
        // The rarity of the card picks which of the two flags decides: with normal true and golden
        // false, golden cards are left out.
        if (GetCardRarity(card) == ZvsCardRarity::Golden ? golden : normal)
            cards.push_back(&card);
    }
    return cards;
}

CardSysConfig::Cards CardSysConfig::GetCardDatasByGroupId(int groupId, ZvsCardRarity rarity) const {
    // Normal asks for (true, false), Golden for (false, true) and Both for (true, true).
    Cards cards = GetCardDatas(rarity != ZvsCardRarity::Golden, rarity != ZvsCardRarity::Normal);
    std::erase_if(cards, [groupId](const ZvsCardData* card) { return card->Group != groupId; });
    return cards;
}

ZvsCardRarity CardSysConfig::GetCardRarity(const ZvsCardData& card) {
    // Any rarity above 0 is golden, so 1 and 2 alike. Both is never the answer for a card.
    return card.Rarity > 0 ? ZvsCardRarity::Golden : ZvsCardRarity::Normal;
}

bool CardSysConfig::CheckGoldenCardById(int id) const {
    const ZvsCardData* card = GetCardDataById(id);
    // An unknown id counts as not golden.
    return card && GetCardRarity(*card) == ZvsCardRarity::Golden;
}

std::vector<int> CardSysConfig::GroupIds() const {
    std::vector<int> ids;
    for (const ZvsCardGroupData& group : GetCardGroupDatas())
        ids.push_back(group.Id);
    // Makes the index independent of the order of the sheet: ids 30, 10, 20 become 10, 20, 30, so
    // group 20 has index 1, and index 1 leads back to 20.
    std::ranges::sort(ids);
    return ids;
}

int CardSysConfig::GetIndexOfGroup(int groupId) const {
    const std::vector<int> ids = GroupIds();
    const auto id = std::ranges::find(ids, groupId);
    return id == ids.end() ? -1 : static_cast<int>(id - ids.begin());
}

int CardSysConfig::GetGroupIdByIndex(int index) const {
    // The range is checked first because the access by index doesn't check it. There is one id for
    // each group, so CardGroupCount is the right bound.
    return index >= 0 && index < CardGroupCount() ? GroupIds()[static_cast<std::size_t>(index)] : -1;
}

// --- credits

std::uint64_t CardSysConfig::GetCardGroupRewardsById(int groupId) const {
    const ZvsCardGroupData* group = GetCardGroupDataById(groupId);
    // An unknown group pays 0.
    return group ? Inflate(group->FinishRewards) : 0;
}

std::uint64_t CardSysConfig::GetFinalPrize() const {
    return Inflate(_basicConfig->rewards);
}

float CardSysConfig::GetFactor(int cycle) const {
    const std::vector<double>& factors = _basicConfig->factors;
    // Without factors the prize stays as it is. The clamp below also needs this, since its upper
    // bound would be -1, under the lower one.
    if (factors.empty())
        return 1;
    // With factors 1, 1.5 and 2, cycle 1 gets 1.5 and cycle 5 gets 2; a negative cycle gets the
    // first.
    return static_cast<float>(
        factors[static_cast<std::size_t>(std::clamp<int>(cycle, 0, static_cast<int>(factors.size()) - 1))]);
}

std::uint64_t CardSysConfig::GetInfinityRewardsByIndex(int index) const {
    const InfinityMachineData& button = GetInfinityMachineDataByIndex(index);
    // The row itself says whether its credits are scaled for the player or paid as they stand.
    return button.IsInflated ? Inflate(button.Rewards) : static_cast<std::uint64_t>(button.Rewards);
}

const InfinityMachineData& CardSysConfig::GetInfinityMachineDataByIndex(int index) const {
    // Static because a reference to it is returned. Callers can thus read the row without asking
    // whether there is one.
    static const InfinityMachineData kNone;
    const auto* button = FindIn(_infinityMachineDatas->DataArray, index, &InfinityMachineData::ButtonIndex);
    return button ? *button : kNone;
}

// --- what players get

// The most expensive one; of several the first.
const CardSysConfig::CardPackageInfo* CardSysConfig::GetBestPackageByValue(std::uint64_t bets) const {
    const CardPackageInfo* best = nullptr;
    for (const CardPackageInfo& package : _basicConfig->card_package_config) {
        // The value is signed and the bets are not; cmp_less_equal compares them as numbers, where
        // a plain comparison would make a negative value huge. With values 100, 500, 500 and 1000,
        // bets of 700 get the first of 500.
        if (package.ignore != 1 && std::cmp_less_equal(package.value, bets) &&
            (!best || package.value > best->value))
            best = &package;
    }
    return best;
}

const CardSysConfig::LevelUpRewardInfo* CardSysConfig::GetLevelUpRewardInfoByUserLevel(int level) const {
    const LevelUpRewardInfo* best = nullptr;
    for (const LevelUpRewardInfo& info : _basicConfig->level_up_reward_infos) {
        // The target is checked before it divides, so a row with 0 is skipped. At level 20,
        // targets 5 and 10 both fit and the higher priority wins; if equal, the earlier row.
        if (info.level_target > 0 && level % info.level_target == 0 &&
            (!best || info.priority > best->priority))
            best = &info;
    }
    return best;
}

const CardSysConfig::StoreRewardInfo* CardSysConfig::GetStoreRewardInfo(const std::string& product) const {
    return FindIn(_basicConfig->store_reward_infos, product, [](const StoreRewardInfo& info) {
        // The product comes as text, so the ids are compared as text. A product that is no number
        // simply finds nothing, but "012" doesn't match 12 either.
        return std::to_string(info.iap_id);
    });
}

const CardSysConfig::ExtraRewardInfo*
CardSysConfig::GetExtraInfoByInfinityMachineButtonIndexWithWeight(int index) const {
    const std::vector<int>& ids = GetInfinityMachineDataByIndex(index).ExtraId;
    std::vector<const ExtraRewardInfo*> infos;
    for (const ExtraRewardInfo& info : _basicConfig->extra_reward_infos) {
        // Being listed is all that counts: an id that the button names twice doesn't get twice the
        // weight.
        if (std::ranges::count(ids, info.id) > 0)
            infos.push_back(&info);
    }
    return DrawByWeight(infos, &ExtraRewardInfo::weight);
}

const FranticSpinData* CardSysConfig::GetFranticSpinDataByRandomWithWeight() const {
    std::vector<const FranticSpinData*> cells;
    // Taken by reference, as one of these pointers is returned: it must lead to the row in the
    // table, not to a copy.
    for (const FranticSpinData& cell : GetFranticSpinDatas())
        cells.push_back(&cell);
    return DrawByWeight(cells, &FranticSpinData::Weight);
}

std::vector<int> CardSysConfig::CalculatePackageResultById(int id) const {
    std::vector<int> tiers;
    if (const CardPackageInfo* package = GetCardPackageInfoById(id)) {
        // One draw for each inner list, and the index drawn is the tier: two lists of three
        // weights make two cards, each of tier 0, 1 or 2. A list without weights gives a negative
        // tier, for which no card is found.
        for (const std::vector<int>& weights : package->card_weights)
            tiers.push_back(RandomUtility::RandomIndexByWeightWithoutRandomGenerator(weights));
    }
    // Read before the call, because tiers is moved from there and the order in which arguments are
    // evaluated isn't fixed.
    const int count = static_cast<int>(tiers.size());
    return RandomUtility::RollListWithoutGenerator(std::move(tiers), count);
}

std::vector<const ZvsCardData*> CardSysConfig::OpenCardPackageById(int id) const {
    std::vector<const ZvsCardData*> cards;
    for (const int tier : CalculatePackageResultById(id)) {
        // A tier without a card is logged and left out, so a package may bring fewer cards than it
        // has lists.
        if (const ZvsCardData* card = SelectCardOfTier(tier))
            cards.push_back(card);
        else
            engine::LogWarning("Configuration is probably incorrect: package ", id);
    }
    return cards;
}

// A season may have fewer tiers than its packages know: then it is one of the highest below.
const ZvsCardData* CardSysConfig::SelectCardOfTier(int tier) const {
    // With cards only in tiers 0 to 3, tier 5 passes 5 and 4 and draws from 3. A negative tier
    // never enters the loop.
    for (; tier >= 0; --tier) {
        Cards cards = GetCardDatas(/*normal=*/true, /*golden=*/true);
        std::erase_if(cards, [tier](const ZvsCardData* card) { return card->PackageIndex != tier; });
        // The first tier with cards decides. If none of them has a weight the result is null, and
        // lower tiers aren't tried.
        if (!cards.empty())
            return DrawByWeight(cards, &ZvsCardData::Weight);
    }
    return nullptr;
}

// --- pictures

std::string CardSysConfig::PathOf(const std::string& picture) const {
    return "Images/Activities/" + _bundleName + "/" + picture;
}

std::string CardSysConfig::GetCardSpriteByCardId(int cardId) const {
    const ZvsCardData* card = GetCardDataById(cardId);
    return card ? PathOf(card->ImageName) : "";
}

std::string CardSysConfig::GetGroupSpriteByGroupId(int groupId) const {
    const ZvsCardGroupData* group = GetCardGroupDataById(groupId);
    return group ? PathOf(group->ImageName) : "";
}

std::string CardSysConfig::GetRibbonSpriteByCardId(int cardId) const {
    const ZvsCardData* card = GetCardDataById(cardId);
    // The ribbon belongs to the group, so all cards of a group share one. A missing card or group
    // gives an empty name.
    const ZvsCardGroupData* group = card ? GetCardGroupDataById(card->Group) : nullptr;
    return group ? PathOf("ribbon_" + group->ImageName) : "";
}

std::string CardSysConfig::GetRewardIconSprites(const std::string& name) {
    // These icons lie outside the bundle's folder and are the same in every season, which is why
    // no loaded table is needed.
    return std::string("Images/") + kCardRewardImageDir + name;
}

std::string CardSysConfig::GetCardUrl(int cardId) const {
    const ZvsCardData* card = GetCardDataById(cardId);
    // Only the end of the address is in the table; the server config supplies its beginning.
    return card ? ServerConfig::ZvsCardURL() + card->Url : "";
}
