#pragma once
#include "activities/props/rules/PropsActivity.h"
#include "activities/snakes/rules/NewSnakeLadderGame.h"
#include "activities/snakes/rules/NewSnakeLadderUserData.h"

// What a roll has brought. The record is further already: it may be on the next board.
struct NewSnakeLadderDiceResult {
    int level = 0;           // of the board that was played
    std::vector<int> path{}; // cells that the piece passes, then the other end of a snake or ladder
    int diceResult = 0;
    int chessPlace = 0; // where the piece ends
    bool snake = false, ladder = false;
    std::uint64_t addCredits = 0; // of the box; or dice
    int addDice = 0;
    bool passLevel = false;
    std::uint64_t passLevelReward = 0;
    int passCycle = -1; // that is over; -1 for none
    std::uint64_t passCycleReward = 0;
    bool popStore = false; // there are no more of these dice
};

// Snakes and ladders: dice lead a piece over boards, past snakes that pull it down and ladders that lift it
// up.
class NewSnakeLadderActivity : public PropsActivity {
public:
    explicit NewSnakeLadderActivity(const ::ActivityData& data);

    bool OpenActivity() override; // not without its texts
    void FreshData() override;    // dice and unused props stay

    std::uint64_t StartTimeStamp() const override;
    const NewSnakeLadderUserData& UserData() const { return _userData; }
    const NewSnakeLadderConfig& Config() const override { return *_config; }
    double GetLevelShare(int level) const override;

    std::optional<NewSnakeLadderDiceResult> MoveChess();       // none without dice
    std::optional<NewSnakeLadderDiceResult> TryUseSuperDice(); // rolls a six; none without super dice
    bool TryGetTutorialReward(); // the first dice of all, once the board has opened; false if it is not due

    static GrantedPurchase Grant(const IAPCatalogData& row, const IAPData& purchase);

    engine::Event<> onPathPlanned; // anew: a board that is shown is laid out again

    // For testers.
    const NewSnakeLadderGame& Game() const { return *_game; }
    void RefreshGameManager(); // plans the rolls anew
    void ReplaceUserData(const NewSnakeLadderUserData& data);
    void TestResetInflation();

private:
    static const Traits kTraits;

    void StoreUserData() override;
    void SaveUserData() override;
    void OnBarMoved(int permill, int spinTimes) override;
    void OnBarFilled(std::uint32_t dice) override;
    void OnMissionComplete(int type) override;
    void OnBoardPropChange() override { RefreshGameManager(); }
    void OnPropBought(PropType type, int dice) override;
    void OnClosed() override;
    void Report(const std::string& key, const std::vector<std::string>& texts = {}) const;

    void RepairUserData();
    NewSnakeLadderDiceResult RollDiceTo(int cell, int dice) const;
    void Move(const NewSnakeLadderDiceResult& result);
    void CheckUserDataAfterRoll(NewSnakeLadderDiceResult& result);
    void ReportUseDice(const std::string& kind, int from, const NewSnakeLadderDiceResult& result) const;
    void LowerDifficulty(int rolls);
    void SetLevel(int level);

    std::shared_ptr<const NewSnakeLadderConfig> _config;
    NewSnakeLadderUserData _userData;
    std::optional<NewSnakeLadderUserData> _lastData; // as last saved: missions count what has changed
    std::optional<NewSnakeLadderGame> _game;         // on this board
};
