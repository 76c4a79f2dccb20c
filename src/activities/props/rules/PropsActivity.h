#pragma once
#include "activities/props/rules/PropsConfig.h"
#include "activities/props/rules/PropsUserData.h"
#include "activities/rules/ActivityBase.h"
#include "engine/core/Enum.h"
#include "engine/core/Event.h"
#include "framework/TickPool.h"

#include <array>
#include <optional>

struct BookedRound;
struct GrantedPurchase;
struct IAPCatalogData;
struct IAPData;
struct RewardNode;
enum class CreditsChangeSource;

// In bingo: Booster, super balls, double balls. On the board with the snakes: Booster, super dice, no snakes.
ENUM(PropType, Booster, SuperDice, BoardProp)
ENUM(PropStateChangeType, Start, Increase, TimeUp)
ENUM(SprintState, Running, Complete, Collected) // of the day's mission

// What the prop store offers now.
struct PropStoreItemData {
    PropType propType;
    const IAPCatalogData* iap = nullptr; // null if the catalogue lacks it
    std::string priceStr{};
    std::string oldPriceStr{}; // only of the first purchase in a run, which costs less
    bool hasPurchased = false;
    std::uint64_t credits = 0;
    int dices = 0;      // or balls
    int propReward = 0; // seconds, or a number of super dice
};

// How a spin has moved the bar.
struct DiceProgress {
    bool addDice = false; // it was full
    std::uint32_t oldDiceNum = 0, curDiceNum = 0;
    bool hasPercentChanged = false;
};

// Base of the events in which spins bring dice, or balls, for a game of its own: level after level pays a
// share of the cycle's final prize, which the player's bets decide about when the cycle begins. Rounds in
// machines fill a bar, and each full bar brings dice. There is a mission for each day, and three props are
// for sale; time that was bought waits until it counts, for the Booster in a machine, for the third prop at
// the board.
//
// What the player does is one save each, with all that it costs and pays, whenever the game is killed.
// Rewards may call back in here, so keep nothing of the record over a call.
class PropsActivity : public ActivityBase {
public:
    static constexpr std::uint32_t kMaxDice = 25; // that spins bring; with so many the bar stays full
    static constexpr int kFullBar = 1000;

    bool OpenActivity() override; // once record and texts are there
    void CloseActivity() override;
    bool IsFirstOpen() const override;

    virtual std::uint64_t StartTimeStamp() const = 0; // when the player's last run began
    const PropsUserData& UserData() const { return _record; }
    virtual const PropsConfig& Config() const = 0;
    bool OverLeastUserLevel() const; // the player has the event's level
    int GetCurrentCycle() const { return Config().GetCycle(UserData().Level); }
    int GetLevelInCycle() const { return UserData().Level % Config().LevelCount; }
    std::uint64_t GetLevelPrize(int level) const;
    virtual double GetLevelShare(int level) const = 0; // of the final prize
    bool IsBarFull() const { return UserData().DiceProgressPermill >= kFullBar; }
    bool IsLastDay() const; // dice count twice in purchases

    void AddDice(int count); // of a reward

    // --- the day's mission
    const PropsConfig::Mission& GetTodayMission() const;
    std::uint64_t GetTodayMissionCredits() const;
    std::uint64_t GetCurrentMissionEndTimeStamp() const;
    void GetMissionReward(); // if it is complete

    // --- props
    bool IsDuringBooster() const; // the bar moves twice as fast
    bool IsDuringBoardProp() const;
    bool TryUseBooster();   // all that was bought; false outside of machines
    bool TryUseBoardProp(); // false away from the board
    void SetAtBoard(bool isAtBoard) { _isAtBoard = isAtBoard; }
    std::optional<PropStoreItemData> GetCurrentPropData(PropType type) const; // none if nothing is for sale
    int GetPurchasePropRewardByType(PropType type) const;                     // what one purchase gives now

    std::string TestCounters() const; // for testers, a line each

    engine::Event<> onActivityUserDataChange;
    engine::Event<const DiceProgress&> onAddDiceRewardProgress; // before the round is saved
    engine::Event<PropType, PropStateChangeType, int /*seconds*/> onPropStateChange;
    engine::Event<PropType, int /*propReward*/, int /*dice*/> onPropBuySuccess;
    engine::Event<> onMissionStateChange;
    engine::Event<const std::vector<RewardNode>&> onMissionPaid;

protected:
    struct Traits {
        const char* dice;      // as the state of the game calls them
        const char* propTitle; // what products of the props have in their titles, before a letter
        CreditsChangeSource passMission, passLevel, box, passCycle, store;
    };
    static constexpr const char* kNextRunTip = "propsWait_tip"; // for purchases that come after the event
    using MissionCounts = std::array<int, 4>;                   // for each type of mission, from 1 on

    // The record is a field of the derived class.
    PropsActivity(const ::ActivityData& data, const Traits& traits, PropsUserData& record)
        : ActivityBase(data), _traits(traits), _record(record) {}

    virtual void StoreUserData() = 0; // in the account's record
    virtual void SaveUserData();
    void ResetInflation();
    std::uint64_t ShareOfFinalPrize(double share) const;
    void RefreshMissionState(const MissionCounts& gained);
    void PayCredits(std::uint64_t credits, CreditsChangeSource source);
    void PayReward(int id);
    void PayLevel(int level, std::uint64_t credits); // with its cards
    void PayCycle(std::uint64_t credits);

    // What else happens, and the reports of it.
    virtual void OnBarMoved(int /*permill*/, int /*spinTimes*/) {}
    virtual void OnBarFilled(std::uint32_t dice) = 0;
    virtual void OnMissionComplete(int type) = 0;
    virtual void OnBoardPropChange() {} // it has started or is over
    virtual void OnPropBought(PropType type, int dice) = 0;
    virtual void OnClosed() = 0;

    // A payment brings what the player was shown. Without an open event it goes into the record that the next
    // run takes over.
    GrantedPurchase HandleBuySuccess(const IAPCatalogData& row, const IAPData& purchase);
    static GrantedPurchase
    PayProp(PropsUserData& record, const Traits& traits, const IAPCatalogData& row, const IAPData& purchase);
    static void KeepForNextRun(const PropsUserData& old, PropsUserData& record);

private:
    int GetOpenDays() const; // since the run began
    void OnBookRound(const BookedRound& round);
    void AddDiceProgress(int permill);
    bool UseTime(PropType type);
    void RefreshPropTickers();
    void RefreshMissionTicker();
    void OnPropEnd(PropType type);
    void NotePurchase(IAPData& purchase) const;

    const Traits& _traits;
    PropsUserData& _record;
    int _spinTimes = 0;          // until the bar moves
    int _lastBetId = -1;         // of the last round
    int _addProgressPermill = 0; // by which it will move
    bool _isAtBoard = false;
    int _boostTickerIndex = TickPool::kNoTicker;
    int _boardPropTickerIndex = TickPool::kNoTicker;
    int _missionTickerIndex = TickPool::kNoTicker;
};
