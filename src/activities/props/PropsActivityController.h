#pragma once
#include "activities/props/PropsPopWindow.h"
#include "activities/props/rules/PropsActivity.h"
#include "engine/core/Step.h"
#include "tables/ActivityType.h"
#include "tables/AudioType.h"
#include "ui/windows/ActivityIcon.h"

#include <array>
#include <map>
#include <string>

class PropsProgressIcon;
class SummaryHold;
struct ActivityStateChangeEvent;
struct AfterFinishedSceneEvent;
struct UserLevelChangeEvent;

// What a reward tip tells. The first kind is only for testers.
ENUM(PropsRewardType, CreditsAndCards, Credits, LevelPrize, FinalPrize, Booster, BoardProp, Dice)
struct PropsReward {
    PropsRewardType type = PropsRewardType::CreditsAndCards;
    std::uint64_t credits = 0;
    int cards = 0, dice = 0;
    int levelProgress = 0; // levels of the cycle that are over, from 1 on
    int cycle = 0;         // that is over, from 0 on
    PropStateChangeType change = PropStateChangeType::Start;
    int seconds = 0;                 // of a prop
    Callback<> finalPrizeCallBack{}; // after the last level of a cycle, once the battery is full
};

// Shows an event with props: its ways in, which are a button in the lobby and an icon in machines, its
// windows, and what opens by itself. Each event has one of its own, with what differs.
class PropsActivityController : public engine::Object {
public:
    // Templates in the event's bundle. Its board is the window in which one plays.
    static constexpr const char *kPrimaryView = "Active_PrimaryView", *kMission = "Active_Mission",
                                *kPropStore = "Active_PropStore", *kGuidance = "Active_Guidance",
                                *kRewardTips = "Active_RewardTips", *kSpinRuler = "Active_SpinRuler",
                                *kEntranceLobby = "Active_EntranceLobby", *kTipsGrid = "Active_TipsGrid";

    static std::array<PropsActivityController*, 2> All();        // both events may be open at once
    static PropsActivityController* FindOpen(ActivityType type); // null unless the player has that event

    void Init();
    PropsActivity* Activity() const { return _activity; } // null without one, or below its level
    virtual bool HasTutorial() const { return false; }    // the first dice of all are on the board

    // --- windows. There is one of each template: it replaces the one that is open.
    engine::Node* TryPopWindow(const std::string& name, PropsWindowInfo info = {}); // null if it can't open
    void TryPopRewardTips(const PropsReward& reward);                               // above all others
    // Of a level that is over, and then of the cycle, unless that is -1.
    void TryPopLevelPrize(int level, std::uint64_t credits, int cycle, std::uint64_t finalPrize);
    // The battery fills, the next tip comes, and after the last one the cards that they have brought.
    void AfterRewardTips(const PropsReward& reward, std::shared_ptr<SummaryHold> hold);
    void TryPopPropStore(bool hasDice, PropsWindowInfo info = {});
    void TryEnter(bool directlyToBoard); // who has no dice comes to the prop store first
    void OpenPrimaryView();
    void OpenBoard(); // which leads back to the primary view
    void CloseAllWindows();
    bool IsOpen(const std::string& name) const;

    // When a level is over the primary view's battery fills, if one is open.
    engine::Event<int /*levelProgress*/> PlayBatteryAnimation;
    engine::Event<> StopBatteryAnimation;

    // As long as any window wants it. Then the music before it comes back, if nobody has changed it.
    void PlayBGM(const PropsPopWindow* window);
    void StopBGM(const PropsPopWindow* window);

    std::string GetPicture(const std::string& name) const { return "Images/" + _activity->PathOf(name); }
    const char* GetDicePicture() const { return _traits.dicePicture; }
    const char* GetPropPicture(PropType type) const {
        return _traits.propPictures[static_cast<std::size_t>(type)];
    }

    virtual void ReportOpenView(const std::string& /*scene*/) {} // MainMap or Game
    virtual void ReportCancelAutoPopSpinRuler() {}
    virtual void ReportPrimaryView() {}

    bool AutoPopSpinRuler = true;           // each time that spins bring dice; until the game ends
    bool NextTimeOpenBoardDirectly = false; // who has left from the board comes back to it

protected:
    struct Traits {
        ActivityType type;
        AudioType music;
        const char* board; // template
        bool isQueued;     // primary view and board wait for their turn, and all that wait have its music
        const char *dice, *superDice; // as purchases call them
        const char* icons[4];         // of a purchase, in the bundle: dice, Booster, super dice, third prop
        const char *dicePicture, *propPictures[3];
    };
    virtual Traits GetTraits() const = 0;

private:
    void TryRegisterActivity();
    void AfterOpenActivity();
    void AfterCloseActivity();
    void OnActivityStateChange(const ActivityStateChangeEvent& event);
    void OnUserLevelChange(const UserLevelChangeEvent&) { TryRegisterActivity(); }
    void OnLoadSceneFinished(const AfterFinishedSceneEvent&) { UpdateWaysIn(); }

    void UpdateWaysIn(); // by the scene
    void TryRegisterEntrance();
    void TryUnRegisterEntrance();
    void RemoveEntrance();
    void TryRegisterProgressIcon();
    void UpdateProgressIcon();
    engine::Step PopGuidance(); // once in a run of the game

    void ShowDiceProgress();
    void OnPropStateChange(PropType type, PropStateChangeType change, int seconds);
    void OnMissionPaid(const std::vector<RewardNode>& rewards);
    void OnPropBuySuccess(PropType type, int propReward, int dice);
    engine::Step PopRewardTips(std::any reward);
    engine::Step
    FinishRewardTips(int levelProgress, Callback<> popFinalPrize, std::shared_ptr<SummaryHold> hold);
    engine::Step RestoreBGM();
    void TryRestoreBGM(); // unless another window has its music

    Traits _traits{}; // from Init on
    engine::Ref<PropsActivity> _activity;
    std::map<std::string, engine::Ref<PropsPopWindow>> _windows; // the last one of each template
    engine::Ref<engine::Node> _entranceLobby;
    ActivityIcon<PropsProgressIcon> _progressIcon;
    std::optional<DiceProgress> _diceProgress; // of the round that is ending
    bool _popedGuidance = false;

    std::vector<engine::Ref<const PropsPopWindow>> _windowsWithMusic;
    AudioType _oldBGM{}; // that played before theirs
    engine::StepHost _steps;
    engine::StepHandle _restoring;
    engine::StepHost _rewardTips; // what comes before and after them, until the event ends
    bool _haveTipsCards = false;
};
