#pragma once
#include "engine/core/Enum.h"
#include "framework/SimpleSingleton.h"
#include "tables/FranticSpinData.h"
#include "tables/InfinityMachineData.h"
#include "tables/ZvsCardData.h"
#include "tables/ZvsCardGroupData.h"

// Of a card. As a question, and of a wild card, Both stands for any.
ENUM(ZvsCardRarity, Normal, Golden, Both)

// The cards of the season, their groups, and what there is to win and to get. Each season brings its own in
// its bundle; the last one stays here when it is over. Rows are there until the next one begins.
class CardSysConfig : public SimpleSingleton<CardSysConfig> {
public:
    struct CardPackageInfo {
        bool IsGolden() const { return level > 4; }

        int id = 0;
        std::int64_t value = 0; // the bets that it costs, if spins bring it
        int level = 0;
        std::vector<std::vector<int>> card_weights; // for each of its cards, of the tiers from 0 on
        int ignore = 0;                             // 1: spins don't bring it
    };
    struct CollectReward {     // a challenge
        int collect_count = 0; // of golden cards
        int freespin_times = 0;
    };
    struct ExtraRewardInfo { // of the claw machine
        int id = 0, reward_id = 0, weight = 0;
    };
    struct StoreRewardInfo {
        int iap_id = 0, package_id = 0;
    };
    struct LevelUpRewardInfo {
        int priority = 0, level_target = 0, package_id = 0; // for each level that the target divides
    };
    struct BasicConfig { // the text of the season
        static constexpr const char* kExtension = ".txt";
        static std::shared_ptr<const BasicConfig>
        Parse(const std::string& path, const std::string& text, engine::Content&);

        std::vector<CardPackageInfo> card_package_config;
        std::vector<CollectReward> frenzy_challenge_rewards;
        std::int64_t rewards = 0;           // for the whole album
        int least_spin_times = 0;           // between two packages
        double get_package_possibility = 0; // percent
        std::vector<double> factors;        // of the rewards for the album, by cycle
        std::vector<ExtraRewardInfo> extra_reward_infos;
        std::vector<StoreRewardInfo> store_reward_infos;
        std::vector<LevelUpRewardInfo> level_up_reward_infos;
    };

    // False if anything is missing: then the last season's stay.
    bool LoadDatas(const std::string& bundleName);

    // Null if there is none.
    const ZvsCardData* GetCardDataById(int id) const;
    const ZvsCardGroupData* GetCardGroupDataById(int id) const;
    const CardPackageInfo* GetCardPackageInfoById(int id) const;

    using Cards = std::vector<const ZvsCardData*>; // in the order of the sheet
    Cards GetCardDatas(bool normal, bool golden) const;
    Cards GetCardDatasByGroupId(int groupId, ZvsCardRarity rarity) const;
    const std::vector<ZvsCardGroupData>& GetCardGroupDatas() const { return _zvsCardGroupDatas->DataArray; }
    int CardGroupCount() const { return static_cast<int>(GetCardGroupDatas().size()); }
    int CardCount() const { return static_cast<int>(_zvsCardDatas->DataArray.size()); }
    static ZvsCardRarity GetCardRarity(const ZvsCardData& card);
    bool CheckGoldenCardById(int id) const;

    // The place of a group among all ids, from the lowest on; -1 if there is none.
    int GetIndexOfGroup(int groupId) const;
    int GetGroupIdByIndex(int index) const;

    // Credits for this player.
    std::uint64_t GetCardGroupRewardsById(int groupId) const;
    std::uint64_t GetFinalPrize() const; // for the album, before its factor
    float GetFactor(int cycle) const;    // counted from 0; that of the last one for all after it
    std::uint64_t GetInfinityRewardsByIndex(int index) const;

    // A button without a row costs nothing, and gives nothing.
    const InfinityMachineData& GetInfinityMachineDataByIndex(int index) const;
    const std::vector<FranticSpinData>& GetFranticSpinDatas() const { return _franticSpinDatas->DataArray; }
    const BasicConfig& Basic() const { return *_basicConfig; }

    // What players get. Null if there is nothing to be had.
    const CardPackageInfo* GetBestPackageByValue(std::uint64_t bets) const;
    const LevelUpRewardInfo* GetLevelUpRewardInfoByUserLevel(int level) const;
    const StoreRewardInfo* GetStoreRewardInfo(const std::string& product) const;
    const ExtraRewardInfo* GetExtraInfoByInfinityMachineButtonIndexWithWeight(int index) const;
    const FranticSpinData* GetFranticSpinDataByRandomWithWeight() const;
    // New cards at each call, of which some may be the same. Empty for an unknown package.
    std::vector<const ZvsCardData*> OpenCardPackageById(int id) const;

    // Names of pictures.
    std::string GetCardSpriteByCardId(int cardId) const;
    std::string GetGroupSpriteByGroupId(int groupId) const;
    std::string GetRibbonSpriteByCardId(int cardId) const;
    static std::string GetRewardIconSprites(const std::string& name);
    std::string GetCardUrl(int cardId) const; // of the large one; empty for an unknown card

private:
    std::vector<int> GroupIds() const; // from the lowest on
    std::vector<int> CalculatePackageResultById(int id) const;
    const ZvsCardData* SelectCardOfTier(int tier) const;
    std::string PathOf(const std::string& picture) const;

    std::string _bundleName;
    std::shared_ptr<const InfinityMachineSheet> _infinityMachineDatas =
        std::make_shared<InfinityMachineSheet>();
    std::shared_ptr<const ZvsCardSheet> _zvsCardDatas = std::make_shared<ZvsCardSheet>();
    std::shared_ptr<const ZvsCardGroupSheet> _zvsCardGroupDatas = std::make_shared<ZvsCardGroupSheet>();
    std::shared_ptr<const FranticSpinSheet> _franticSpinDatas = std::make_shared<FranticSpinSheet>();
    std::shared_ptr<const BasicConfig> _basicConfig = std::make_shared<BasicConfig>();
};
