#include "shell/boot/GameManager.h"

#include "activities/bingo/NewBingoActivityController.h"
#include "activities/cashback/CashBackActivityController.h"
#include "activities/cashback_machine/PayMachineCashBackActivityController.h"
#include "activities/charge/ChargeActivityController.h"
#include "activities/collect_card/CollectCardActivityController.h"
#include "activities/double_special_win/DoubleSpecialWinActivityController.h"
#include "activities/pay_machine/PayMachineActivityController.h"
#include "activities/rules/ActivityManager.h"
#include "activities/snakes/NewSnakeLadderActivityController.h"
#include "activities/windows/ActivityWindowManager.h"
#include "activities/windows/DiscountActivityController.h"
#include "activities/windows/VersionNotification.h"
#include "activities/winning_boost/WinningBoostActivityController.h"
#include "ads/AdScreen.h"
#include "ads/MachineRewardAdManager.h"
#include "ads/rules/ADSShowManager.h"
#include "ads/rules/RewardADSManager.h"
#include "assets/MachineAssetManager.h"
#include "cards/rules/CollectCardManager.h"
#include "cards/season/CardSysSeasonActivityController.h"
#include "config/ActivityConfig.h"
#include "config/ConfigManager.h"
#include "config/MachineUnlockSettingConfig.h"
#include "core/features/JackpotManagerNew.h"
#include "core/features/LongLuckyPeriodManager.h"
#include "core/features/PuzzleJackpotManager.h"
#include "core/features/RTPCtrlManager.h"
#include "engine/core/World.h"
#include "events/MachineEvents.h"
#include "framework/NetworkTimeHelper.h"
#include "framework/TovrelEventManager.h"
#include "lobby/feedback/GuideCommentManager.h"
#include "lobby/notifications/LocalNotificationManager.h"
#include "lobby/notifications/NotificationManager.h"
#include "lobby/rules/MachineUnlockManager.h"
#include "machine/MachineController.h"
#include "machine/presentation/BetTipController.h"
#include "missions/MissionController.h"
#include "progress/rules/BuffManager.h"
#include "progress/rules/UnLockSystemController.h"
#include "progress/rules/UserLevelSystem.h"
#include "progress/rules/VIPSystem.h"
#include "sdk/AppleLoginHelper.h"
#include "sdk/FacebookHelper.h"
#include "sdk/FireBaseAdapter.h"
#include "sdk/LoginBonus.h"
#include "sdk/PSSDKManager.h"
#include "sdk/analytics/AnalysisManager.h"
#include "sdk/analytics/AppsFlyerAdapter.h"
#include "sdk/analytics/PayUserMonitor.h"
#include "sdk/analytics/ServiceConnection.h"
#include "shell/account/LoginDialog.h"
#include "shell/account/UserDataUIController.h"
#include "shell/boot/VersionHelper.h"
#include "shell/windows/BackButtonManager.h"
#include "shell/windows/PopWindowConfig.h"
#include "social/club/ClubMarks.h"
#include "social/club/ClubViewController.h"
#include "social/mail/GiftHelper.h"
#include "social/rules/ClubManager.h"
#include "social/rules/FriendManager.h"
#include "social/rules/MailFactory.h"
#include "social/rules/MailHelper.h"
#include "social/rules/MailInfoManager.h"
#include "social/rules/TournamentManagerNew.h"
#include "store/PaymentSheet.h"
#include "store/StoreController.h"
#include "store/deals/DealManager.h"
#include "store/gifts/StoreStampController.h"
#include "store/offers/ReviveActivityView.h"
#include "store/offers/SpecialOfferController.h"
#include "store/offers/SpecialOfferHelper.h"
#include "store/rules/DiceManager.h"
#include "store/rules/DiscountManager.h"
#include "store/rules/NewPiggyBankManager.h"
#include "store/rules/OneTimeOfferManager.h"
#include "store/rules/PayRotaryTableSystem.h"
#include "store/rules/PiggyBankManager.h"
#include "ui/scenes/GameCycleListener.h"
#include "ui/scenes/LoadingManager.h"
#include "ui/windows/PopWindowManager.h"
#include "userdata/UserDeviceLocalData.h"
#include "utility/BuildUtility.h"
#include "utility/SystemUtility.h"

#include <utility>

COMPONENT_TYPE(GameManager)

namespace {

template <class Manager>
void Create() {
    Manager::Instance();
}

template <class Manager>
void Init() {
    Manager::Instance().Init();
}

void InitFirebase() {
    FireBaseAdapter::Instance().InitFirebase();
}

void InitFacebook() {
    FacebookHelper::Instance().InitSDK();
}

void InitApple() {
    AppleLoginHelper::Instance().InitializeAppleLogin();
}

struct Manager {
    constexpr Manager(void (*start)(), bool (*isReady)() = nullptr) : start(start), isReady(isReady) {}

    void (*start)();
    bool (*isReady)(); // null for at once
};

bool HasConsentAnswer() {
    return PSSDKManager::Instance().HaveGotResult();
}

// Each line may rely on those above it.
constexpr Manager kManagers[] = {
    ConfigManager::Init,
    Init<MachineUnlockSettingConfig>, // the machines of the lobby, as the server has them by now
    Init<ServiceConnection>,
    InitFirebase,
    Init<AnalysisManager>, // is told of links by the two services that know them
    {InitFacebook, FacebookHelper::IsInitialized},
    InitApple,
    Init<AppsFlyerAdapter>,
    Init<RTPCtrlManager>, // hears of credits before all others
    Create<UserLevelSystem>,
    Create<VIPSystem>,
    PopWindowManager::Init, // hears of a new scene before all who open windows
    {Init<PSSDKManager>, HasConsentAnswer},
    Init<ADSShowManager>,
    Create<RewardADSManager>, // hears when luck comes back to the player
    Init<BackButtonManager>,
    Create<UnLockSystemController>,
    Init<ActivityConfig>, // the events, as the server has them by now
    Init<ActivityManager>,
    Init<MachineUnlockManager>,
    Init<BuffManager>,
    Init<ClubViewController>, // hears of a stage that has ended while the player was away
    Init<ClubManager>,
    Init<ActivityWindowManager>,
    Init<DiscountActivityController>,
    Init<PayMachineCashBackActivityController>,
    Init<PayMachineActivityController>,
    Init<ChargeActivityController>,
    Init<CollectCardActivityController>,
    Init<CollectCardManager>,
    Init<CardSysSeasonActivityController>,
    Init<NewBingoActivityController>,
    Init<NewSnakeLadderActivityController>,
    Init<DoubleSpecialWinActivityController>,
    Init<WinningBoostActivityController>,
    Init<MissionController>,
    Init<VersionNotificationController>, // its window forces others shut: they come after it
    Init<PopWindowConfig>,               // hears of a new scene after all who put views into the lobby
    Init<MachineAssetManager>,
    Create<MachineController>,
    Init<MachineRewardAdManager>,
    Init<CashBackActivityController>,
    Init<BetTipController>,
    Init<ClubMarks>,
    Init<PuzzleJackpotManager>,
    Init<LocalNotificationManager>,
    SystemUtility::Set60FPS,
    Init<PayUserMonitor>,
    Init<LongLuckyPeriodManager>,
    Init<JackpotManagerNew>,
    Init<LoadingManager>,
    UserDataUIController::Init,
    LoginDialog::Init,
    PaymentSheet::Init,
    AdScreen::Init,
    Init<NewPiggyBankManager>,
    Init<PiggyBankManager>,
    Init<StoreController>,
    Init<SpecialOfferHelper>,
    ReviveActivityView::Init,
    Init<StoreStampController>,
    Init<DiscountManager>,
    Create<GuideCommentManager>, // adds its mail to the mailbox
    Init<MailInfoManager>,
    Init<NotificationManager>, // may put its gift into the mailbox
    Init<MailHelper>,
    Init<GiftHelper>,
    Create<TournamentManagerNew>,
    Create<FriendManager>,
    Init<OneTimeOfferManager>,
    Init<DealManager>,
    Init<DiceManager>,
    Init<PayRotaryTableSystem>,
    Init<SpecialOfferController>,
    GameManager::VersionProcessing,
    Init<LoginBonus>, // what is due, unless the account is to be looked for first
    VersionHelper::WriteVersion,
};

} // namespace

void GameManager::OnCreate() {
    SystemUtility::DisableScreenSleep();
    GameCycleListener::Instance().Event_GamePause.Add(this, &GameManager::OnPause);
    TovrelEventManager::instance().AddListener(this, &GameManager::OnSpinPressed);
    engine::World::Current().application.onQuit.Add(this, &GameManager::OnExit);
}

void GameManager::OnFrame() {
    const auto seconds = static_cast<float>(engine::World::Current().clock.Delta());
    JackpotManagerNew::Instance().Tick(seconds);
    ActivityManager::Instance().Tick(seconds);
    WinningBoostActivityController::Instance().Tick();
    AppleLoginHelper::Instance().Tick();
    TickDelegate.Raise(seconds);
}

engine::Step GameManager::InitCoroutine() {
    if (std::exchange(_isInit, true))
        co_return;
    for (const Manager& manager : kManagers) {
        manager.start();
        co_await engine::NextFrame(); // the loading screen stays alive
        if (manager.isReady)
            co_await engine::Until(manager.isReady);
    }
}

void GameManager::TutorialEnd() {
    UserDeviceLocalData& records = UserDeviceLocalData::Instance();
    if (!records.IsFirstEnterGame)
        return;
    records.IsFirstEnterGame = false;
    AnalysisManager::Instance().TutorialEnd();
}

void GameManager::VersionProcessing() {
    UserDeviceLocalData& records = UserDeviceLocalData::Instance();
    const std::string version = BuildUtility::GetBundleMajorMinorVersion();
    if (records.VersionName == version)
        return;
    if (!records.VersionName->empty()) {
        if (const auto mail = MailFactory::CreateLocalMail(LocalMailType::UpdateMail))
            MailInfoManager::Instance().AddMailInfoAndSave(*mail);
        if ((records.VersionName.Get() + ".").starts_with("1.12.")) // which could lose a player's account
            records.ShouldHandleUserDataLoss = true;
    }
    records.VersionName = version;
}

void GameManager::OnPause(bool isAway) {
    if (isAway)
        OnExit(); // nobody knows whether the player comes back
}

void GameManager::OnExit() {
    UserDeviceLocalData& records = UserDeviceLocalData::Instance();
    records.LastExitTime = NetworkTimeHelper::Instance().GetNowTime();
    records.Save();
}
