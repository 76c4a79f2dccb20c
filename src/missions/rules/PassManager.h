#pragma once
#include "engine/core/Event.h"
#include "framework/SimpleSingleton.h"
#include "tables/PassExtraTargetData.h"
#include "tables/PassStageData.h"

#include <memory>
#include <optional>
#include <string>
#include <vector>

struct ActivityData;
struct AfterPaySuccessEvent;
struct EnterMainMapSceneEvent;
struct GrantedPurchase;
struct IAPCatalogData;
struct LevelupEvent;
class MissionGroup;

// The pass of a season. Collected missions bring score, and the score reaches targets: each has a free reward
// and one for those who have bought the pass. Beyond the last one a chest grows, whose credits come by mail
// when the season is over. What nobody has collected by then is lost.
//
// MissionManager keeps the score and pays the rewards.
class PassManager : public SimpleSingleton<PassManager> {
public:
    PassManager();
    void LoadConfig(const std::string& bundle); // with the missions
    void CheckPassStage();

    // Of prices and rewards. The first holds for all who have not paid lately.
    int CurrentPassStage() const { return _passStage; }
    int FakePassStage() const { return _fakePassStage; }    // by the level alone
    const PassStageData* GetPassStageData(int stage) const; // null for a stage without a row

    bool IsPassOpen() const; // a season is
    int PassLevel() const;   // 0 without a pass
    bool HasPass() const { return PassLevel() > 0; }
    int AvailableRewardCount() const; // that wait to be collected

    // The event of the season tells. A new one begins at 0, without a pass.
    void ResetPassActivity(const ActivityData& season);
    void OnSeasonOpen(); // also when the player's data were loaded
    void CheckLastPassFinalReward();

    // Buying. False if that can't be bought now; otherwise the store shows what becomes of it. A payment that
    // comes when it can't be honoured waits for the next season.
    bool StartBuyPass(int stage);
    bool StartBuyRewardLevel(int count);
    std::optional<GrantedPurchase> GrantPass();
    std::optional<GrantedPurchase> GrantLevels(const IAPCatalogData& row);
    engine::Event<> Event_PassLevelChanged; // the pass was bought
    // Levels were: the scores before and after. It comes before the score changes.
    engine::Event<std::uint64_t, std::uint64_t> Event_PassLevelsBought;

    const IAPCatalogData* GetPassBuyIAPCateGoryData(int stage) const; // null: there is no such product
    const IAPCatalogData* GetPassLevelIAPCateGoryData(int count) const;
    std::vector<const IAPCatalogData*> GetAllPassLevelIAPCateGoryDatas() const; // the fewest levels first
    static int GetLevelCount(const IAPCatalogData& row);                        // that the product brings
    int GetTargetAfterBuying(int count) const; // counted from 1, the last at most

    int GetScoreUnlockedPassLevel() const; // of the rewards that the score has reached
    int GetNextBuyablePassLevel() const;   // which would open some of them; -1: none

    // The chest. Its levels count from 0.
    std::uint64_t GetExtraScore() const; // beyond the last target
    bool IsReachExtraReward() const;
    int GetCurrentExtraTargetLevel() const;
    int GetNextExtraTargetLevel() const;                                   // -1: it can't grow any more
    const PassExtraTargetData* GetExtraTargetDataByLevel(int level) const; // null without a row
    std::uint64_t GetChestCredits() const;                                 // to whoever has the pass
    std::uint64_t PassFinalReward() const;                                 // to this player

    // Windows that open by themselves. Whoever comes to the lobby asks, and the events tell when it is time.
    void CheckIfNeedShowIntroWindow();   // once in a run
    void CheckIfNeedShowBuyPassWindow(); // on the way home from a machine
    engine::Event<> Event_ShowIntroWindow, Event_ShowBuyPassWindow;

    void TestSetPassLevel(int level); // for testers

private:
    MissionGroup* Season() const; // whose data the player has; null if there is none
    std::uint64_t Score() const;
    std::size_t GetNextTarget() const; // its place among all; their number if there is none left
    std::uint64_t GetScoreAfterBuying(int count) const;
    bool CanOffer() const; // who knows the missions, and has time enough to use the pass
    bool HasSeasonEnded() const;
    void SetPassLevel(int level);
    void UpdateLimitedReward();
    void RenewFinalReward();
    void MailFinalReward();

    void OnPassScoreChanged();
    void OnLevelUp(const LevelupEvent&) { RenewFinalReward(); }
    void OnPaySuccess(const AfterPaySuccessEvent&) { RenewFinalReward(); }
    void OnEnterMainMap(const EnterMainMapSceneEvent&) { CheckLastPassFinalReward(); }

    std::shared_ptr<const PassStageSheet> _passStageSheet;
    std::shared_ptr<const PassExtraTargetSheet> _passExtraTargetSheet;
    int _passStage = 1, _fakePassStage = 1;
    bool _firstIntro = true;
    std::uint64_t _lastShowBuyPassTime = 0; // seconds since 1970
};
