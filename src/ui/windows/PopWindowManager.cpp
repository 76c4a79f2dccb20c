/*
 * Makes windows and tips from templates and decides when some of them come up. Init ties it to
 * events: several lead to a window at once, while a level-up is stored in _popLevelData until
 * OnFrame finds no round running or TryPopEndRound is called. A window with a PopUpControler is
 * made inactive and appears when its Show is called, usually by way of Open and the queue.
 * Entrance icons and bottom objects are passed on to the overlay or to the lobby's bar.
 */
#include "ui/windows/PopWindowManager.h"

#include "activities/icons/OverLayView.h"
#include "activities/windows/ActivityDailyBonus.h"
#include "ads/ADSPopWindowView.h"
#include "cards/season/CardSysSeasonActivityController.h"
#include "config/UserLevelConfig.h"
#include "engine/core/World.h"
#include "events/AccountEvents.h"
#include "events/ProgressEvents.h"
#include "events/SceneEvents.h"
#include "framework/NetworkTimeHelper.h"
#include "framework/TovrelEventManager.h"
#include "framework/UIUtility.h"
#include "lobby/BottomBarActivity.h"
#include "lobby/bonuses/DailyBonusPopView.h"
#include "lobby/feedback/GuideCommentManager.h"
#include "lobby/feedback/GuideOpenFeedBackView.h"
#include "lobby/feedback/GuideRateUsView.h"
#include "lobby/feedback/GuideStarCommentView.h"
#include "lobby/rules/DailyBonusManager.h"
#include "machine/MachineController.h"
#include "progress/levels/LevelUpPopView.h"
#include "progress/rewards/CommonRewardsTipsUI.h"
#include "progress/rewards/RewardPopView.h"
#include "progress/rules/UnLockSystemController.h"
#include "social/tournaments/TournamentRewardUI.h"
#include "store/games/PayRotaryTableUiControler.h"
#include "store/gifts/StoreDailyBonusGuidancePopWindow.h"
#include "store/rules/StoreDailyBonusManager.h"
#include "ui/scenes/ScenesController.h"
#include "ui/windows/PopUpControler.h"

using namespace engine;

COMPONENT_TYPE(PopWindowManager, FIELD(OverLayView), FIELD(PopWindowParent), FIELD(PopTipParent))

namespace {

// Looks the bar up at each call and keeps no pointer to it. Null if the object or its component
// can't be found, which both callers below allow for.
BottomBarActivity* FindLobbyActivityContainer() {
    const Node* place = UIUtility::FindObj("BottomBarActivity");
    return place ? place->Get<BottomBarActivity>() : nullptr;
}

} // namespace

void PopWindowManager::Init() {
    PopWindowManager* manager = Instance(); // makes its view
    TovrelEventManager::instance().AddListener(manager, &PopWindowManager::OnLoadSceneFinish);
    TovrelEventManager::instance().AddListener(manager, &PopWindowManager::OnAfterFinishedScene);
    TovrelEventManager::instance().AddListener(manager, &PopWindowManager::OnLevelUp);
    TovrelEventManager::instance().AddListener(manager, &PopWindowManager::OnUserDataLoad);
    NetworkTimeHelper::Instance().ServerTimeHasGottenEvent.Add(manager, &PopWindowManager::TryPopDailyBonus);
    RewardADSManager::Instance().DoPopRewardAd.Add(manager, &PopWindowManager::DoPopRewardAd);
    // Reports the names of the tips that are active now; hidden ones still hang below PopTipParent
    // and are left out.
    World::Current().status.Add(manager, "tips", [manager] {
        std::vector<std::string> names;
        for (const Node* tip : manager->PopTipParent->Children()) {
            if (tip->IsActive())
                names.push_back(tip->Name());
        }
        return names;
    });
}

bool PopWindowManager::IsTipShown() const {
    // Having children isn't enough: a bubble such as CommonTipsUI stays here, inactive, for its
    // next tip.
    return std::ranges::any_of(PopTipParent->Children(), &Node::IsActive);
}

// Runs both when the server time arrives and when user data loads, so it has to bear being called
// more than once. The check below PopWindowParent keeps a second call from making another daily
// bonus window.
void PopWindowManager::TryPopDailyBonus() {
    const bool isInLobby = ScenesController::GetCurrSceneName() == ScenesController::MainMapSceneName &&
        !World::Current().scenes.IsLoading(); // on the way to a machine it would go along
    if (isInLobby)
        ActivityDailyBonusManager::Instance().TryShow();
    if (!isInLobby || !DailyBonusManager::Instance().CanGainDailyBonus() ||
        PopWindowParent->GetBelow<DailyBonusPopView>())
        return;
    if (Node* window = TryPopWindow("Map/DailyBonus"))
        window->Get<DailyBonusPopView>()->Open();
}

void PopWindowManager::PopPayRotaryTable() {
    if (!ScenesController::Instance().IsAsyncLoading()) // which has closed the bonus wheel
        TryPopWindow("Map/PayRotaryTable/PayRotaryTableNew")->Get<PayRotaryTableUiControler>()->Open();
}

// A level without a window doesn't take away that of another one reached in the same round.
void PopWindowManager::OnLevelUp(const LevelupEvent& event) {
    // There is room for one level-up: if two with a window come before either is shown, the later
    // one replaces the earlier.
    if (auto data = UserLevelConfig::Instance().GetLevelPopData(event.OldLevel, event.NewLevel))
        _popLevelData = std::move(data);
}

void PopWindowManager::OnUserDataLoad(const UserDataLoadEvent&) {
    _popLevelData.reset(); // it may be another player
    TryPopDailyBonus();
}

// Levels that no round has brought, or one that the player has left.
void PopWindowManager::OnFrame() {
    const MachineController& machine = MachineController::Instance();
    // State counts only while a machine is being played. In a running round the level-up stays
    // stored, and TryPopEndRound can bring it at the end.
    const bool isInRound = machine.IsPlaying() && machine.State != MachineState::Idle;
    if (!isInRound && !ScenesController::Instance().IsAsyncLoading())
        TryPopLevelUp();
    TournamentRewardUI::TryShowTournamentReward();
}

bool PopWindowManager::TryPopEndRound() {
    // Both calls are made before their results are joined. Written as one expression with ||, a
    // level-up would keep the ad from being tried at all.
    const bool hasLevelUp = TryPopLevelUp();
    const bool hasAd =
        RewardADSManager::Instance().TryPopRewardAd(ADSOpenSourceType::BigWin, ADSPopWindowType::WatchAd);
    return hasLevelUp || hasAd;
}

// True means that a level-up was due and has been used up, even if its window could not be made.
// False means that none is stored or that an earlier one is still open; in the second case the
// stored data stays for a later call.
bool PopWindowManager::TryPopLevelUp() {
    if (!_popLevelData || _levelUpPopView)
        return false;
    // Emptied before the window is made, so the next frame doesn't open the same level-up again,
    // nor retry for ever if the template is missing.
    const LevelConfigData data = *std::exchange(_popLevelData, std::nullopt);
    if (Node* view = TryPopWindow("Map/LevelUp")) {
        _levelUpPopView = view->Get<LevelUpPopView>();
        // The callback clears the pointer, and with that the next stored level-up may open.
        _levelUpPopView->Init(data, [this] { _levelUpPopView = nullptr; });
    }
    return true;
}

void PopWindowManager::DoPopRewardAd(
    const std::shared_ptr<ADSControllerBase>& adsController, ADSPopWindowType type) {
    TryPopWindow("Map/ADS/ADSPopWindow")->Get<ADSPopWindowView>()->Init(adsController, type);
}

Node* PopWindowManager::PopWindow(const std::string& path, Node& parent) {
    Node* window = UIUtility::CreateObj(
        path, &parent, /*resetPosition=*/true, /*resetRotation=*/true, /*resetScale=*/true);
    // PopUpControler::Show activates the node, so until the window's turn comes nothing of it is
    // seen. Objects without that component have nobody to do this and stay as they were created. A
    // null from CreateObj is passed on to the caller.
    if (window && window->Get<PopUpControler>())
        window->SetActive(false);
    return window;
}

void PopWindowManager::TryPopCollectCard() {
    TryPopWindow("Map/CollectCard/CollectCardWindow")->Get<PopUpControler>()->Open();
}

// Not together with the invitation to reminders or with the guide of a new feature: this one then waits for
// the next way home.
void PopWindowManager::TryPopStoreDailyBonusGuidance() {
    // The order matters: the exchange stands last, so _hasTriedPop is set only when nothing else
    // is in the way. An attempt that a tip or a guide holds back doesn't use up the chance, but
    // once the flag is set, later calls end here.
    if (StoreDailyBonusManager::Instance().IsColdingDown() || IsTipShown() ||
        UnLockSystemController::Instance().IsGuideDue() || std::exchange(_hasTriedPop, true))
        return;
    if (Node* window = TryPopWindow("Store/StoreDailyBonusGuidancePopWindow"))
        window->Get<StoreDailyBonusGuidancePopWindow>()->Open();
}

void PopWindowManager::TryPopCardSysSummary() {
    CardSysSeasonActivityController::Instance().PopSummaryView(/*force=*/true);
}

void PopWindowManager::PopCommonRewardsTips(
    const std::vector<RewardNode>& rewards, const std::string& title, bool merge) {
    auto* tip = TryPopTipWindow("Common/CommonRewardsTipsUI")->Get<CommonRewardsTipsUI>();
    // The tip gets its contents before Open, so it isn't shown empty.
    tip->SetViews(rewards, title, merge);
    tip->Open();
}

bool PopWindowManager::TryPopRewardPopView(
    const std::vector<std::string>& icons,
    const std::vector<std::string>& descs,
    float width,
    Callback<> closeCallBack) {
    TryPopTipWindow("Common/RewardPopView")
        ->Get<RewardPopView>()
        ->InitRewardView(icons, descs, width, std::move(closeCallBack));
    return true;
}

void PopWindowManager::RegisteActivityEntranceObject(Node* icon, int level) {
    OverLayView->RegisteActivityEntranceObject(icon, level);
}

void PopWindowManager::UnregisteActivityEntranceObject(Node* icon) {
    OverLayView->UnregisteActivityEntranceObject(icon);
}

// False if there is no bar at the moment or if the bar doesn't take the entrance, so the caller
// can tell that it wasn't placed.
bool PopWindowManager::TryRegisterLobbyActivityEntrance(Node* entrance) {
    BottomBarActivity* place = FindLobbyActivityContainer();
    return place && place->TryRegisterActivity(entrance);
}

void PopWindowManager::UnRegisterLobbyActivityEntrance(Node* entrance) {
    // Without a bar there is nothing to take the entrance out of, and the call does nothing.
    if (BottomBarActivity* place = FindLobbyActivityContainer())
        place->UnRegisterActivity(entrance);
}

void PopWindowManager::RegisteStaticBottomObject(Node* object) {
    OverLayView->RegisteStaticBottomObject(object);
}

void PopWindowManager::UnregisteStaticBottomObject(Node* object) {
    OverLayView->UnregisteStaticBottomObject(object);
}

void PopWindowManager::SetOverLayViewActive(bool active) {
    OverLayView->GetNode().SetActive(active);
}

// The game has come to its first scene, or loads anew.
void PopWindowManager::OnLoadSceneFinish(const LoadSceneFinishedEvent& event) {
    // Hides the overlay in the start loading scene and brings it back in every other one.
    SetOverLayViewActive(event.SceneName != ScenesController::StartLoadingSceneName);
}

// After the windows that the lobby opens by itself.
void PopWindowManager::OnAfterFinishedScene(const AfterFinishedSceneEvent& event) {
    // Both names are checked: coming to the lobby from the loading scene doesn't count, just the
    // way back from a machine.
    if (event.PreviousSceneName == ScenesController::GameSceneName &&
        event.SceneName == ScenesController::MainMapSceneName &&
        StoreDailyBonusManager::Instance().IsBroken())
        TryPopStoreDailyBonusGuidance();
}

bool PopWindowManager::TryPopGuideStarComment(bool isLoadLobby) {
    const GuideCommentManager& rules = GuideCommentManager::Instance();
    // Each occasion has its own rule. With isLoadLobby true the one for loading the lobby is
    // asked, otherwise the one for a big win, and the same flag then goes to the view.
    if (!(isLoadLobby ? rules.CanShowWhenLoadLoddy() : rules.CanShowWhenBigWin()))
        return false;
    PopGuideStarComment(isLoadLobby);
    return true;
}

// Asks no rules: whoever calls this directly gets the window whenever its template can be made.
void PopWindowManager::PopGuideStarComment(bool isLoadLobby) {
    if (Node* view = TryPopWindow("Map/GuideComment/GuideStarComment"))
        view->Get<GuideStarCommentView>()->Init(isLoadLobby);
}

void PopWindowManager::DoPopGuideRateUs() {
    if (Node* view = TryPopWindow("Map/GuideComment/GuideRateUs"))
        view->Get<GuideRateUsView>()->Open();
}

void PopWindowManager::DoPopGuideOpenFeedBack() {
    if (Node* view = TryPopWindow("Map/GuideComment/GuideOpenFeedBack"))
        view->Get<GuideOpenFeedBackView>()->Open();
}
