/*
 * Plays three ways in which a player meets the VIP offers and checks what stands on the screen:
 * the super VIP window, its button in the lobby's top bar and the VIP bar of the store. The tests
 * set the user's data in shared singletons and read the nodes of the views by path. Later steps
 * build on the state that earlier ones left, so their order matters.
 */
#include "store/offers/SuperVipController.h"

#include "config/IAPCatalogConfig.h"
#include "engine/view/Image.h"
#include "engine/view/Text.h"
#include "events/LobbyEvents.h"
#include "events/StoreEvents.h"
#include "framework/TovrelEventManager.h"
#include "framework/UIUtility.h"
#include "progress/rules/VIPSystem.h"
#include "progress/vip/VIPStoreBarUI.h"
#include "store/rules/PurchaseGrants.h"
#include "store/rules/StoreManager.h"
#include "tests/WindowGame.h"
#include "ui/windows/UIManager.h"
#include "userdata/IAPData.h"
#include "userdata/UserBasicData.h"
#include "userdata/UserDeviceLocalData.h"

using namespace engine;

namespace {

using SuperVips = WindowGame;

TEST_F(SuperVips, SeeInTheirWindowWhatTheStoreTells) {
    EXPECT_FALSE(SuperVipController::IsShowOnMapBar());
    UserBasicData::Instance().WasSuperVIP = true;
    UserDeviceLocalData::Instance().IsFirstEnterGame = false;
    EXPECT_TRUE(SuperVipController::IsShowOnMapBar());
    SuperVipController::TryShow();
    EXPECT_TRUE(IsOpen("SuperVipUI"));
    Play(0.5);
    Node& frame = *UIManager::Instance().LoadPopupAtPath("Map/VIP/SuperVipUI")->Find("Frame");
    // A lambda, so that the text is read anew at each call: the window stays open while the
    // store's answer changes its price.
    const auto price = [&] { return frame.Find("Offer/Buy/Price")->Get<Text>()->text; };
    EXPECT_EQ(price(), "$9.99");
    StoreProduct card{StoreManager::SuperVipCardProductID, "9,99 €"};
    StoreManager::Instance().OnInitialized({card});
    EXPECT_EQ(price(), "9,99 €");

    const IAPCatalogData& row = *IAPCatalogConfig::Instance().FindIAPItemByID(card.id);
    const auto isShown = [&] { return FindPurchaseGrant(row)->TryGrant(row, {})->IsShownByItself; };
    EXPECT_TRUE(isShown());
    Heard<AskUnlockMachineEvent> machines;
    // With an end 1000 later than the world's clock the card counts as a running subscription; the
    // window that is still open must swap Offer for Access at once.
    card.subscribedUntil = world.clock.Utc() + 1000;
    StoreManager::Instance().OnInitialized({card});
    EXPECT_FALSE(frame.Find("Offer")->IsActive());
    EXPECT_TRUE(frame.Find("Access")->IsActive());
    PressBack();
    EXPECT_EQ(machines.events.size(), 1u) << "those for VIPs open";
    EXPECT_FALSE(isShown()) << "a payment that comes now needs another way to tell him";
    SuperVipController::TryShow();
    EXPECT_TRUE(IsOpen("")) << "there is nothing left to offer";
}

TEST_F(SuperVips, AreInvitedInTheLobbyAsSoonAsTheyPay) {
    const Node& button = *UIUtility::CreateObj("Map/TopBar")->Find("SuperVip");
    Play(0.1);
    EXPECT_FALSE(button.IsActive());
    // The state comes before the event, so that a listener to the event finds the player already
    // paying.
    UserBasicData::Instance().PlayerPayState = UserPayState::PayUser;
    const IAPData purchase;
    TovrelEventManager::instance().Raise(BuySuccessEvent{nullptr, &purchase});
    EXPECT_TRUE(button.IsActive());
}

TEST_F(SuperVips, SeeInTheStoreHowFarTheNextLevelIs) {
    UserBasicData::Instance().SetVIPPoint(260, /*save=*/false);
    Node& bar = *UIUtility::CreateObj("Map/VIP/VIPStoreBar");
    const auto text = [&] { return bar.Find("Track/Text")->Get<Text>()->text; };
    Play(0.1);
    EXPECT_EQ(text(), "ONLY 240 Points left to become next VIP!");
    // 240 points left after 260 put the next level at 500. A fill of 0.4 fits a level that begins
    // at 100: (260 - 100) / (500 - 100) = 0.4, so the bar measures from the current level and not
    // from zero.
    EXPECT_NEAR(bar.Find("Track/Fill")->Get<Image>()->fill, 0.4, 0.001);
    EXPECT_TRUE(bar.Find("Track/Head")->IsActive());

    // Enough points for the highest level, where no next one is left to count towards.
    VIPSystem::Instance().AddVIPPoint(75'000, /*save=*/false);
    EXPECT_EQ(text().find("ONLY"), std::string::npos) << text();
    EXPECT_EQ(bar.Find("Track/Fill")->Get<Image>()->fill, 1);
    EXPECT_FALSE(bar.Find("Next")->IsActive() || bar.Find("Track/Head")->IsActive());

    UIManager::Instance().OpenQuitGameUI(); // as the store's own window would be
    bar.Get<VIPStoreBarUI>()->LearnMoreButtonDown();
    EXPECT_TRUE(IsOpen("VIPUI"));
}

} // namespace
