/*
 * Leads from the start of the game to its first scene in four stages, which Load runs one after
 * the other while BeatDots rewrites the text once a second. The waits for server answers share a
 * single deadline: WaitForServer sets it, an event or a callback clears it, and HasServerAnswered
 * is true once it is cleared or past, so silence ends a wait as an answer does. The deadline has
 * to be set before the request goes out. The wait for downloads has none and ends when the content
 * is there or the player skips it.
 */
#include "shell/boot/StartLoading.h"

#include "activities/rules/ActivityManager.h"
#include "assets/ActivityAssetManager.h"
#include "assets/LiveUpdateManager.h"
#include "assets/MachineAssetManager.h"
#include "config/MachineUnlockSettingConfig.h"
#include "engine/core/World.h"
#include "engine/view/Text.h"
#include "events/AccountEvents.h"
#include "framework/LogUtility.h"
#include "framework/NetworkTimeHelper.h"
#include "framework/PopViewManager.h"
#include "framework/TovrelEventManager.h"
#include "sdk/AppleLoginHelper.h"
#include "sdk/FacebookHelper.h"
#include "sdk/IdentityProvider.h"
#include "sdk/analytics/AnalysisManager.h"
#include "shell/boot/GameManager.h"
#include "store/deals/DealManager.h"
#include "store/rules/DiscountManager.h"
#include "ui/audio/AudioManager.h"
#include "ui/scenes/ScenesController.h"
#include "userdata/UserBasicData.h"
#include "userdata/UserDataHelper.h"
#include "userdata/UserDeviceLocalData.h"
#include "userdata/UserMachineData.h"

#include <limits>

using namespace engine;

COMPONENT_TYPE(
    StartLoading,
    FIELD(_loadingStateText),
    FIELD(_activityAssetsTimeoutTips),
    FIELD(_waitActivitiesAssetsTimeout),
    OPERATION(OnContinueWaitActivityAssets),
    OPERATION(OnSkipWaitActivityAssets))

namespace {

constexpr double kLongestWait = 3, kLongestRepair = 60; // seconds

// Indexed by the value of LoadingAppState, so the order has to be that of the enum.
constexpr const char* kStateTexts[] = {
    "linking to server", "fetching user data", "downloading game event data", "load scene"};
constexpr const char* kDots[] = {".", "..", "...", "....", ".....", "......."};

// What is downloaded before players see it, beside the events.
std::vector<const SettingBundles*> NeededAssets() {
    return {
        &MachineUnlockSettingConfig::Instance().Assets(),
        &DiscountManager::Instance().Assets(),
        &DealManager::Instance().Assets(),
    };
}

// The machine of a round that the game didn't live to see the end of. It waits for the player if the machine
// has to be downloaded again, or if the game has already ended in it twice.
std::string ReturnToOpenRound() {
    MachineAssetManager& content = MachineAssetManager::Instance();
    // Takes the first round that passes the checks below and leaves the others as they are.
    for (auto& [machine, round] : *UserMachineData::Instance().OpenRounds) {
        if (round.IsContinued)
            continue;
        // Loaded before ShouldDownload is asked, so that damage found by loading can count in its
        // answer.
        if (content.IsMachineDownloadedAndMatched(machine))
            content.LoadMachineAssetBundle(machine); // it may be damaged
        if (content.ShouldDownload(machine) ||
            !MachineUnlockSettingConfig::Instance().GetMachineByName(machine))
            continue;
        round.IsContinued = true; // should the machine itself not even open
        // Saved before the machine opens: if the game ends while opening it, the next start finds
        // the mark and passes this round over.
        UserMachineData::Instance().Save();
        return machine;
    }
    return "";
}

} // namespace

void StartLoading::OnStart() {
    PopViewManager::Instance().Init(); // brings the AudioManager
    AudioManager::PlaySoundBGM(AudioType::LobbyBGM);
    Start(BeatDots());
    Start(Load());
}

Step StartLoading::Load() {
    // Real time, so the duration that is reported doesn't hang on the game clock in which the
    // deadlines are kept.
    const double start = World::Current().clock.RealTime();
    UpdateProgressText();
    NetworkTimeHelper& time = NetworkTimeHelper::Instance();
    time.UpdateServerTime();
    WaitForServer(kLongestWait); // without an answer the time is asked for again and again
    co_await Until([this, &time] { return !time.IsGettingServerTime() || HasServerAnswered(); });
    LiveUpdateManager& update = LiveUpdateManager::Instance();
    update.StartLiveUpdate();
    // No deadline applies here; any state but Updating lets loading go on. The managers start
    // afterwards, when newer content is in place.
    co_await Until([&update] { return update.State() != LiveUpdateState::Updating; });

    ChangeLoadingState(LoadingAppState::FetchData);
    co_await GameManager::Instance().InitCoroutine();
    co_await LogIn();

    ChangeLoadingState(LoadingAppState::DownloadActivities);
    co_await WaitForActivitiesAssets();

    ChangeLoadingState(LoadingAppState::LoadScene);
    WaitForServer(kLongestWait);
    // If the time is still unknown, the deadline was set to the present moment, so this wait ends
    // as soon as the clock moves on. With a known time or no network it ends at once.
    co_await Until([this, &time] {
        return time.IsServerTimeGetted() || !World::Current().application.isOnline || HasServerAnswered();
    });
    const auto seconds = static_cast<int>(World::Current().clock.RealTime() - start);
    LogUtility::Log("StartLoading finished: ", seconds);
    AnalysisManager::Instance().EndLoading(seconds);
    const std::string machine = ReturnToOpenRound();
    // Someone who has yet to spin and has no open round goes straight into a game, with an empty
    // machine name, instead of to the map.
    const bool isNew =
        UserBasicData::Instance().IsFirstSpin && UserMachineData::Instance().OpenRounds->empty();
    if (!machine.empty() || isNew)
        ScenesController::Instance().StartLoadingEnterGameScene(machine);
    else
        ScenesController::Instance().StartLoadingEnterMainMapScene();
}

// Players who have an account go on with it; all others get one as guests. A server that is silent for too
// long counts as one that refuses, but a player who is asked something may think about it.
Step StartLoading::LogIn() {
    UserDataHelper& account = UserDataHelper::Instance();
    account.InitUserData();
    UserDeviceLocalData& records = UserDeviceLocalData::Instance();
    const UserSocialState service = UserLoginStateHelper::GetCurrentSocialLoginState();
    const bool isGuest = service == UserSocialState::Device;
    if (isGuest)
        records.ShouldHandleUserDataLoss = false; // guests lost nothing
    // Both ids are needed: with one of them missing the player is logged in as if there were no
    // account.
    const bool hasAccount = !UserBasicData::Instance().UDID->empty() && !records.GetCurrSocialAppID->empty();
    const Identity* identity = IdentityProvider::Instance().Find(service);
    // A login that was left pending is ended now if there is a way: the player is a guest, an
    // identity for the service is known, or the data has to be repaired. Otherwise a player with
    // an account goes on without a new login.
    const bool mustEndLogin = UserLoginStateHelper::IsLoginWorkflowStatePending() &&
        (isGuest || identity || records.ShouldHandleUserDataLoss);
    if (!hasAccount || mustEndLogin) {
        // Listeners and deadline come before the request. An answer that came at once would
        // otherwise be missed, or the deadline set after it would make the game wait for nothing.
        TovrelEventManager::instance().AddListener(this, &StartLoading::OnLogin);
        TovrelEventManager::instance().AddListener(this, &StartLoading::OnChoice);
        WaitForServer(records.ShouldHandleUserDataLoss ? kLongestRepair : kLongestWait);
        // A repair goes first, even if an identity is known. The identity's proof serves to end a
        // pending login; a player without an account and without such a login becomes a guest.
        if (records.ShouldHandleUserDataLoss)
            LogInAgain(service);
        else if (identity && mustEndLogin)
            account.UserSocialLogin(service, records.GetCurrSocialAppID, identity->Proof);
        else
            account.UserSocialLogin(UserSocialState::Device);
        AnalysisManager::Instance().StartLoading();
        co_await Until([this] { return HasServerAnswered(); });
    } else {
        if (service == UserSocialState::Apple)
            AppleLoginHelper::Instance().Quicklogin();
        AnalysisManager::Instance().LoginSuccess(service);
        AnalysisManager::Instance().StartLoading();
    }
    account.HandleLocalNewUserGameData();
    WaitForServer(kLongestWait);
    // The answer may come after the loading scene is gone, so the callback holds a Ref and checks
    // it.
    account.FetchGMUserData([self = Ref(this)] {
        if (self)
            self->_serverDeadline.reset();
    });
    co_await Until([this] { return HasServerAnswered(); });
}

// The player is asked anew who he is, and may refuse.
void StartLoading::LogInAgain(UserSocialState service) {
    // A refusal clears the deadline, so the game goes on at once instead of waiting out the 60
    // seconds. Any service other than Apple is asked through Facebook.
    TovrelEventManager::instance().AddListener(this, &StartLoading::OnFacebookRefused);
    TovrelEventManager::instance().AddListener(this, &StartLoading::OnAppleRefused);
    if (service == UserSocialState::Apple)
        AppleLoginHelper::Instance().SignInWithApple();
    else
        FacebookHelper::Instance().LoginWithFB();
}

Step StartLoading::WaitForActivitiesAssets() {
    const auto isPrepared = [] {
        return ActivityManager::Instance().IsAllActivitiesAssetsPrepared() &&
            std::ranges::all_of(NeededAssets(), &SettingBundles::IsAllAssetsPrepared);
    };
    // Asked again in each frame; if everything is there already, no frame is spent here.
    while (!_isSkipped && !isPrepared()) {
        _waittedActivityAssetsTime += World::Current().clock.Delta();
        if (_waittedActivityAssetsTime >= _waitActivitiesAssetsTimeout)
            _activityAssetsTimeoutTips->SetActive(true);
        co_await NextFrame();
    }
    _activityAssetsTimeoutTips->SetActive(false);
    // Reached after a skip too, so events then go on with what has been stored so far.
    ActivityAssetManager::Instance().UseWhatIsStored();
    ActivityManager::Instance().TryOpenAllActivities(); // an open round doesn't lead through the lobby
}

void StartLoading::OnContinueWaitActivityAssets() {
    // The tip comes back after another full timeout: with 10 seconds, a player who goes on at
    // second 14 sees it again at about second 24.
    _waittedActivityAssetsTime = 0;
    _activityAssetsTimeoutTips->SetActive(false);
}

// Begins a new wait and replaces the deadline of the last one. At game time 20, 3 seconds make it
// 23; for a silent server it is 20, and the wait ends in the first frame whose time is greater.
void StartLoading::WaitForServer(double seconds) {
    // One that hasn't even told the time by then will say nothing else.
    const bool isSilent =
        _state != LoadingAppState::LinkToServer && !NetworkTimeHelper::Instance().IsServerTimeGetted();
    _serverDeadline = World::Current().clock.Time() + (isSilent ? 0 : seconds);
}

// True also when the time has run out, so callers can't tell an answer from silence.
bool StartLoading::HasServerAnswered() const {
    return !_serverDeadline || World::Current().clock.Time() > *_serverDeadline;
}

void StartLoading::OnLogin(const UserDataServerEvent& event) {
    using enum UserDataServerEvent::ShowUI;
    // Success and Error both end the wait. Ask lifts the limit, as no clock reading exceeds
    // infinity, until OnChoice clears the deadline. Other values leave it as it is.
    if (event.ShowUi == Success || event.ShowUi == Error)
        _serverDeadline.reset();
    else if (event.ShowUi == Ask)
        _serverDeadline = std::numeric_limits<double>::infinity();
}

void StartLoading::OnChoice(const UserChouseUserDataEvent&) {
    _serverDeadline.reset();
}

Step StartLoading::BeatDots() {
    for (;;) {
        co_await Seconds(1);
        UpdateProgressText();
    }
}

void StartLoading::ChangeLoadingState(LoadingAppState state) {
    _state = state;
    UpdateProgressText();
}

void StartLoading::UpdateProgressText() {
    // The index begins at -1, so the first call shows one dot; after the last entry it returns to
    // 0. A change of state also moves it on.
    _suffixIndex = (_suffixIndex + 1) % static_cast<int>(std::size(kDots));
    _loadingStateText->text = std::string(kStateTexts[static_cast<int>(_state)]) + kDots[_suffixIndex];
    if (_state == LoadingAppState::DownloadActivities) {
        const ActivityManager& events = ActivityManager::Instance();
        // Events and other assets are added up as equals: 2 of 3 events and 5 of 8 assets show as
        // (7/11).
        int prepared = events.AssetPreparedActivitiesCount(), needed = events.CanOpenedActivitiesCount();
        for (const SettingBundles* assets : NeededAssets()) {
            prepared += assets->DownloadedAssetCount();
            needed += assets->AllAssetCount();
        }
        _loadingStateText->text += "(" + std::to_string(prepared) + "/" + std::to_string(needed) + ")";
    }
}
