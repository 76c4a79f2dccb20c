#pragma once
#include "engine/core/Event.h"
#include "framework/Callback.h"
#include "framework/TemplateSingleton.h"
#include "tables/LevelConfigData.h"

#include <memory>
#include <optional>
#include <string>
#include <vector>

class ADSControllerBase;
class LevelUpPopView;
class OverLayView;
enum class ADSPopWindowType;
struct AfterFinishedSceneEvent;
struct LevelupEvent;
struct LoadSceneFinishedEvent;
struct RewardNode;
struct UserDataLoadEvent;

// The layer of windows and tips above all scenes. What it makes outlives the scene: a window made here
// destroys its node when it hides (PopUpControler::Leave), or it stays for ever.
//
//   if (engine::Node* view = PopWindowManager::Instance()->TryPopWindow("Map/DailyBonus"))
//       view->Get<DailyBonusPopView>()->Open();
class PopWindowManager : public TemplateSingleton<PopWindowManager> {
    COMPONENT(PopWindowManager, TemplateSingleton<PopWindowManager>)
public:
    static void Init();

    // A new view; null if there is no such template. A window stays hidden until its turn comes.
    engine::Node* TryPopWindow(const std::string& path) { return PopWindow(path, *PopWindowParent); }
    engine::Node* TryPopTipWindow(const std::string& path) { return PopWindow(path, *PopTipParent); }
    template <class Tip>
    Tip* PopTip(const std::string& path) { // a SimpleTipView, which is shown at once
        Tip* tip = TryPopTipWindow(path)->Get<Tip>();
        tip->Init();
        tip->Show();
        return tip;
    }

    bool IsTipShown() const;

    // If it can be collected now, in the lobby. Also when the player's data or the server's time has come.
    void TryPopDailyBonus();

    // In the lobby, whenever the bonus wheel has closed.
    void PopPayRotaryTable();

    // Some levels have a window. It comes when the round is over that has brought the level, or at once if
    // none is running. A great win may bring the offer of an ad.
    bool TryPopEndRound();
    bool WillPopLevelUp() const { return _popLevelData.has_value(); }

    void TryPopCollectCard(); // the older album

    // Whether the player is asked how he likes the game.
    bool TryPopWindowWhenSpecialWinEffectQuit() { return TryPopGuideStarComment(/*isLoadLobby=*/false); }
    bool TryPopGuideStarComment(bool isLoadLobby);
    void PopGuideStarComment(bool isLoadLobby);
    void DoPopGuideRateUs();
    void DoPopGuideOpenFeedBack();

    // Leads players to the store's gift who have missed it, once in a run.
    void TryPopStoreDailyBonusGuidance();
    engine::Event<> OnStampPopWindowClosed; // the seal that follows a purchase
    void TryPopCardSysSummary();            // of cards that came with the rewards that were just shown

    // What the player has just been given. To merge is to show one sum for each kind of reward.
    void PopCommonRewardsTips(const std::vector<RewardNode>& rewards, const std::string& title, bool merge);
    // The same with pictures and texts of the caller's own, each as wide as said. The callback is called when
    // the player has closed it.
    bool TryPopRewardPopView(
        const std::vector<std::string>& icons,
        const std::vector<std::string>& descs,
        float width,
        Callback<> closeCallBack = {});

    // Small icons that lead to running events. They are seen in the lobby's bottom bar, in the order of their
    // levels, and keep their views from one scene to the next.
    void RegisteActivityEntranceObject(engine::Node* icon, int level);
    void UnregisteActivityEntranceObject(engine::Node* icon);
    // The place of its own that one event has in the lobby's bottom bar. It ends with the lobby.
    bool TryRegisterLobbyActivityEntrance(engine::Node* entrance); // false if there is none left
    void UnRegisterLobbyActivityEntrance(engine::Node* entrance);
    // Objects that lie in a row above the bottom bar, in every scene.
    void RegisteStaticBottomObject(engine::Node* object);
    void UnregisteStaticBottomObject(engine::Node* object);
    void SetOverLayViewActive(bool active); // the layer of all these

    void OnFrame() override;

private:
    static engine::Node* PopWindow(const std::string& path, engine::Node& parent);
    void OnLoadSceneFinish(const LoadSceneFinishedEvent& event);
    void OnAfterFinishedScene(const AfterFinishedSceneEvent& event);
    void OnLevelUp(const LevelupEvent& event);
    void OnUserDataLoad(const UserDataLoadEvent&);
    void DoPopRewardAd(const std::shared_ptr<ADSControllerBase>& adsController, ADSPopWindowType type);
    bool TryPopLevelUp();

    engine::Ref<::OverLayView> OverLayView;
    engine::Ref<engine::Node> PopWindowParent, PopTipParent; // tips are above windows

    bool _hasTriedPop = false;                    // the way to the store's gift
    std::optional<LevelConfigData> _popLevelData; // of a level that waits for its window
    engine::Ref<LevelUpPopView> _levelUpPopView;
};
