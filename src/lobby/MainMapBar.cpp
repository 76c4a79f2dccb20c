/*
 * Runs the buttons of the bar and keeps their state up to date. OnStart lets the sparkles loop and
 * adds listeners only for those optional buttons that this bar has. The refresh methods ask the
 * managers for the current state instead of reading it from the event, so the same method serves
 * at the start and for each later change. The click handlers hand over to the settings, the store,
 * a popup or the scene change.
 */
#include "lobby/MainMapBar.h"

#include "ads/rules/ADSShowManager.h"
#include "config/UserGroup.h"
#include "engine/core/Node.h"
#include "engine/view/Button.h"
#include "events/ActivityEvents.h"
#include "events/MachineEvents.h"
#include "events/SceneEvents.h"
#include "events/StoreEvents.h"
#include "framework/TovrelEventManager.h"
#include "lobby/notifications/NotificationManager.h"
#include "lobby/settings/SettingMenu.h"
#include "machine/MachineController.h"
#include "missions/rules/PassManager.h"
#include "progress/vip/VIPUIController.h"
#include "sdk/analytics/AnalysisManager.h"
#include "store/StoreController.h"
#include "store/offers/SuperVipController.h"
#include "store/piggy_banks/NewPiggyBankWindow.h"
#include "store/rules/StoreManager.h"
#include "ui/audio/AudioManager.h"
#include "ui/scenes/ScenesController.h"
#include "ui/windows/PopWindowManager.h"
#include "ui/windows/UIManager.h"
#include "ui/windows/WindowManager.h"
#include "userdata/UserBasicData.h"

using namespace engine;

COMPONENT_TYPE(
    MainMapBar,
    OPTIONAL(BackButton),
    FIELD(SettingButton),
    FIELD(BuyButtonParticle),
    FIELD(DealButtonParticle),
    OPTIONAL(VIPButtonParticle),
    OPTIONAL(SuperVipButton),
    OPTIONAL(PiggySale),
    OPERATION(BackButtonDown),
    OPERATION(OnSettingButtonDown),
    OPERATION(OnBuyButtonDown),
    OPERATION(OnBuyCredditsDown),
    OPERATION(OnDealButtonDown),
    OPERATION(OnVIPButtonDown),
    OPERATION(OnSuperVipButtonDown),
    OPERATION(OpenPiggyBank))

namespace {

// A round for a store button takes 4 seconds, 2 dark and 2 sparkling; one for the VIP button takes
// 7, 2 dark and 5 sparkling.
constexpr double kPause = 2, kStoreSparkles = 2, kVipSparkles = 5; // seconds

bool IsLobbyFree() {
    return !WindowManager::Instance().IsThereOpeningWindow() && !PopWindowManager::Instance()->IsTipShown();
}

// One window is enough on the way home. What doesn't come now does so another time.
void OfferOnTheWayHome() {
    // The first day rules out only the tips, not the pass. The lobby is asked again before the
    // second offer, because the first may just have opened a window.
    if (IsLobbyFree() && !UserGroup::IsFirstDay())
        NotificationManager::Instance().CheckIfNeedPopTip();
    if (IsLobbyFree())
        PassManager::Instance().CheckIfNeedShowBuyPassWindow();
}

} // namespace

void MainMapBar::OnStart() {
    Start(Attract(BuyButtonParticle, kStoreSparkles));
    Start(Attract(DealButtonParticle, kStoreSparkles));
    if (VIPButtonParticle)
        Start(Attract(VIPButtonParticle, kVipSparkles));
    // The refresh methods use their button without a check, so they may be hooked up only where it
    // exists. This one listens to two sources, the manager's change event and purchases.
    if (SuperVipButton) {
        RefreshSuperVipButton();
        StoreManager::Instance().SuperVIPChangeEvent.Add(this, &MainMapBar::RefreshSuperVipButton);
        TovrelEventManager::instance().AddListener(this, &MainMapBar::OnBuySuccess);
    }
    if (PiggySale) {
        RefreshPiggySale();
        TovrelEventManager::instance().AddListener(this, &MainMapBar::OnActivityStateChange);
    }
    // Everything below serves the back button alone. What a bar without one needs as well has to
    // go above this return.
    if (!BackButton)
        return;
    RefreshBackButton();
    TovrelEventManager& events = TovrelEventManager::instance();
    events.AddListener(this, &MainMapBar::OnBackToMainMap);
    events.AddListener(this, &MainMapBar::OnMachineStateChange);
    events.AddListener(this, &MainMapBar::OnSpinModeChange);
}

// The loop has no end of its own. It starts dark, so the first sparkles come after 2 seconds. The
// particle is passed by value because the step outlives the call that starts it and needs its own
// reference.
Step MainMapBar::Attract(Ref<Node> particle, double seconds) {
    while (true) {
        particle->SetActive(false);
        co_await Seconds(kPause);
        particle->SetActive(true);
        co_await Seconds(seconds);
    }
}

void MainMapBar::BackButtonDown() {
    // Stops the sounds before the click plays, or the click would be cut off too.
    AudioManager::StopAllSound();
    AudioManager::PlaySound(AudioType::Click);
    // The callback ignores how the ad went, so both outcomes lead to the lobby. The offers aren't
    // made here but handed to the scene change as its callback.
    ADSShowManager::Instance().TryShowADS(AdMoment::InterstitialExitMachine, [](bool) {
        ScenesController::Instance().EnterMainMapScene(OfferOnTheWayHome);
    });
}

void MainMapBar::OnSettingButtonDown() {
    AudioManager::PlaySound(AudioType::Click);
    AnalysisManager::Instance().OnMainMapItemClick(MainMapItemType::Type_Setting);
    // A click while the menu is open still sounds and is reported, but opens no second one.
    if (!SettingMenu::IsOpen())
        SettingMenu::Show(*SettingButton);
}

void MainMapBar::OpenStore() {
    AudioManager::PlaySound(AudioType::Click);
    AnalysisManager::Instance().OnMainMapItemClick(MainMapItemType::Type_Store);
    StoreController::Instance().TryShowBigStore();
}

void MainMapBar::OnBuyCredditsDown() {
    AudioManager::PlaySound(AudioType::Click);
    AnalysisManager::Instance().OnMainMapItemClick(MainMapItemType::Type_Deal);
    // Asks for the Buy panel and a place of its own, where OpenStore leaves both to the defaults.
    StoreController::Instance().TryShowBigStore(BigStorePanelType::Buy, 0, OpenPos::GameBelow);
}

void MainMapBar::OnDealButtonDown() {
    AudioManager::PlaySound(AudioType::Click);
    StoreController::Instance().TryShowBigStore(BigStorePanelType::Deal);
}

void MainMapBar::OnVIPButtonDown() {
    AudioManager::PlaySound(AudioType::Click);
    AnalysisManager::Instance().OnMainMapItemClick(MainMapItemType::Type_VIP);
    UIManager::Instance().ShowPopup<VIPUIController>("Map/VIP/VIPUI");
}

void MainMapBar::OnSuperVipButtonDown() {
    AudioManager::PlaySound(AudioType::Click);
    AnalysisManager::Instance().OnMainMapItemClick(MainMapItemType::Type_SuperVIP);
    UIManager::Instance().ShowPopup<SuperVipController>("Map/VIP/SuperVipUI");
}

// The pig has its own sound.
void MainMapBar::OpenPiggyBank() {
    AnalysisManager::Instance().OnMainMapItemClick(MainMapItemType::Type_PiggyBank);
    NewPiggyBankUIController::TryShowNewPiggyBankWindow(/*forceToOpen=*/true);
}

void MainMapBar::RefreshBackButton() {
    // The button takes clicks only while the machine is idle. Changes of machine state and of spin
    // mode both lead here.
    BackButton->interactable = MachineController::Instance().IsMachineStateIdle();
}

void MainMapBar::RefreshSuperVipButton() {
    SuperVipButton->SetActive(SuperVipController::IsShowOnMapBar());
}

void MainMapBar::RefreshPiggySale() {
    // A factor of 1 means no sale and hides the sign; 1.5 would show it.
    PiggySale->SetActive(UserBasicData::Instance().PiggyBankSaleFactor() > 1);
}
