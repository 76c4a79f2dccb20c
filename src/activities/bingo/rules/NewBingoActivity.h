#pragma once
#include "activities/bingo/rules/NewBingoActivityConfig.h"
#include "activities/bingo/rules/NewBingoGame.h"
#include "activities/bingo/rules/NewBingoUserData.h"
#include "activities/props/rules/PropsActivity.h"

// What a roll has brought. The record is further already: it may hold the next card, and the next level.
struct NewBingoRollBallsResult {
    std::vector<int> newBingoes; // one, or two while double balls run
    bool passSmallLevel = false;
    int passLevel = -1, passCycle = -1;                   // that are over; -1 for none
    std::uint64_t passLevelPrize = 0, passCyclePrize = 0; // of the level and cycle that were played
    std::uint64_t addCredits = 0;                         // of treasures
    int addBall = 0;
    NewBingoUserData userDataBeforePass; // with the new balls on the old card
};

// Bingo. Balls complete a pattern on a card, which ends a small level; each level has some of them.
class NewBingoActivity : public PropsActivity {
public:
    explicit NewBingoActivity(const ::ActivityData& data);

    bool OpenActivity() override; // not without its text
    void FreshData() override;    // balls and unused props stay

    std::uint64_t StartTimeStamp() const override;
    const NewBingoUserData& UserData() const { return _userData; }
    const NewBingoActivityConfig& Config() const override { return *_config; }
    double GetLevelShare(int level) const override;
    int GetDisplayLevel() const { return GetLevelInCycle() + 1; }
    int GetSmallLevelCount() const { return Config().GetSmallLevelCount(_userData.Level); }
    std::vector<std::vector<int>> GetWinCombinations() const; // that win now

    std::optional<NewBingoRollBallsResult> RollBalls(); // none without a ball

    static GrantedPurchase Grant(const IAPCatalogData& row, const IAPData& purchase);

    // For testers.
    const std::vector<int>& GetForwardBingoes() const { return _game->ForwardBingoes(); }
    void RefreshGame(bool changeWinType); // a new order, also of balls for another pattern
    void ReplaceUserData(const NewBingoUserData& data);
    void TestResetInflation();

private:
    static const Traits kTraits;

    void StoreUserData() override;
    void OnBarFilled(std::uint32_t dice) override;
    void OnMissionComplete(int type) override;
    void OnPropBought(PropType type, int dice) override;
    void OnClosed() override;
    void Report(const std::string& key, const std::string& text = "") const;

    void RepairUserData();
    void ChangeWinType();
    void CheckGetTreasure(int bingo, NewBingoRollBallsResult& result);
    void CheckPassSmallLevel(NewBingoRollBallsResult& result);
    void SetLevel(int level);

    std::shared_ptr<const NewBingoActivityConfig> _config;
    NewBingoUserData _userData;
    std::optional<NewBingoGame> _game; // of the card
};
