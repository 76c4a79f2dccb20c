#pragma once
#include "activities/rules/ActivityBase.h"
#include "cards/rules/AddCardResult.h"
#include "cards/rules/CardSysConfig.h"
#include "cards/rules/CardSysSeasonUserData.h"
#include "engine/core/Event.h"
#include "framework/TickPool.h"
#include "progress/rules/RewardNode.h"

#include <optional>

struct BookedRound;
struct BuySuccessEvent;
struct IAPData;
struct LevelupEvent;

// How the next cards come to the player, for analytics.
ENUM(GetCardWays, Unknown = -1, Spin, Wild, Purchase, FranticSpin, LevelUp, ClawMachine, OtherActivities)

enum class ConsumeStarResultType { None = -1, Success, CoolDown }; // which also stands for too few stars
struct ConsumeStarExtraReward {
    RewardType type;
    int rewardId;
    std::uint64_t credits; // that came with it
};
struct ConsumeStarResult {
    ConsumeStarResultType ResultType;
    const char* Description;
    std::optional<ConsumeStarExtraReward> Reward; // of a success
};

struct FranticSpinResult {
    int id = 0, rewardId = 0; // of the wheel's cell; 0 if there was no turn
    std::vector<RewardNode> nodes;
};

// The card season: an album of card groups. Cards come in packages, from spins, new levels and purchases, and
// as rewards. Known ones become stars for the claw machine; golden ones bring turns of the wheel, and lead to
// challenges. Complete groups pay credits. So does the album, which is then empty again: a new cycle begins.
//
// Every change stands in the player's record at once, in one save with what it costs or pays. What a cycle or
// package brings may call back in here, so keep no reference into the record over a call.
class CardSeasonActivity : public ActivityBase {
public:
    using ActivityBase::ActivityBase;

    bool OpenActivity() override; // not without its tables
    void CloseActivity() override;
    bool IsFirstOpen() const override;
    void FreshData() override; // a new season begins with an empty album

    const CardSysSeasonUserData& SeasonUserData() const { return _seasonUserData; }
    void ResetData(); // for testers
    void TestSetCounters(int stars, int spins, int cycle);
    void TestRefreshClawMachine();

    // --- cards. With add the summary of new cards shows them, whoever opens it next.
    AddCardResult AddCards(const std::vector<const ZvsCardData*>& cards, bool add);
    AddCardResult OpenCardPackage(int packageId, bool add);          // and asks for the summary
    void SetGetCardWays(GetCardWays ways, const std::string& param); // before they come

    bool IsCardCollected(int cardId) const;
    bool CanCardShowNew(int cardId) const;
    void RefreshCardsNewState(const std::vector<int>& newCards); // all others have been seen
    std::vector<int> GetCollectedCardIds(bool normal, bool golden) const;
    bool IsGroupComplete(int groupId) const;
    std::uint64_t GetFinalReward(int cycle) const; // for its album; -1 stands for this cycle
    void CloseFirstOpen();                         // the book has introduced itself in this cycle

    // --- challenges
    bool CanCollectFrenzyChallenges() const { return !_seasonUserData.preCollectedFrenzyChallenges.empty(); }
    void CollectFrenzyChallenges();        // pays all that wait
    void RefreshCheckedFrenzyChallenges(); // the player has seen them

    // --- what stars and turns buy
    std::uint64_t GetCanUseClawMachineTimeStamp() const; // once a day
    ConsumeStarResult ConsumeStar(int index);
    FranticSpinResult GetFranticSpinResult();
    std::vector<FranticSpinResult> GetAllFranticSpinResults(); // without the turns that they bring
    void AddFranticSpin(int spinTimes);

    // --- wild cards: each stands for a card of the player's choice, until it is over
    bool HasWildCard(bool normal, bool golden, bool super) const;
    const std::vector<std::uint64_t>& GetWildCardsByRarity(ZvsCardRarity rarity) const; // their ends
    void AddWildCard(ZvsCardRarity rarity, std::int64_t seconds);
    void UseWildCard(ZvsCardRarity rarity, int cardId);

    engine::Event<const AddCardResult&, bool /*add*/> onAddCard;
    engine::Event<const std::vector<int>&> onGroupsComplete;
    engine::Event<int /*cycle*/> onAllComplete;  // which is over
    engine::Event<int> onFrenzyChallengeRefresh; // so many golden cards
    engine::Event<const std::vector<RewardNode>&> onFrenzyChallengesPaid;
    engine::Event<ZvsCardRarity> onGetStoreCards; // a purchase has brought a package of this kind
    engine::Event<> onPackageOpened;              // its cards are to be shown
    engine::Event<> onDataChanged;

private:
    void Save();
    void NotePurchase(IAPData& purchase) const;
    void OnBuySuccess(const BuySuccessEvent& event);
    void OnUserLevelUp(const LevelupEvent& event);
    void OnBookRound(const BookedRound& round);
    void OpenLevelUpPackage(int level);
    void CheckBetAddCardPackage(const std::string& machine);

    std::vector<int> CompleteGroups() const;
    int GoldenCount() const { return static_cast<int>(GetCollectedCardIds(false, true).size()); }
    void PayGroups(const std::vector<int>& groups);
    bool CheckAllCollected();
    void CheckFrenzyChallenge(int lastCount, int currentCount);

    std::vector<std::uint64_t>& WildCards(ZvsCardRarity rarity);
    void RefreshWildCards();
    void RefreshTicker();
    void OnWildOverDue();

    CardSysSeasonUserData _seasonUserData;
    GetCardWays _getCardWays = GetCardWays::Unknown;
    std::string _getWaysParam;
    std::vector<int> _reachedLevels; // in the running round
    bool _addResultSwitch = false;   // the wheel pays all turns: every card is to be shown
    int _wildKey = TickPool::kNoTicker;
};
