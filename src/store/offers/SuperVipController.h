#pragma once
#include "store/StoreController.h"
#include "ui/windows/PopUpWithExitButton.h"

namespace engine {
class Text;
} // namespace engine

struct BuySuccessEvent;

// The window of the Super VIP card: thirty days of extras on top of those of the player's VIP level.
//
//   UIManager::Instance().ShowPopup<SuperVipController>("Map/VIP/SuperVipUI");
class SuperVipController : public PopUpWithExitButton {
    COMPONENT(SuperVipController, PopUpWithExitButton)
public:
    static void TryShow(); // as an offer, which new players and Super VIPs don't get
    static bool IsShowOnMapBar();

    void OnStart() override;
    void OnEnable() override;
    void OnDisable() override;
    void Show() override;
    void Hide() override;
    void OnSubscribeButtonDown();
    void OnRestoreButtonDown();

private:
    void OnBuySuccess(const BuySuccessEvent& event);
    void OnRestoreEnd(bool isAnything); // or the player reads that there is nothing to bring back
    void UpdateUI();

    engine::Ref<engine::Text> CreditsText, StoreText, DailyBonusText, HourlyBonusText; // what the card gives
    engine::Ref<engine::Node> Offer, Access; // for those without it, and for Super VIPs
    engine::Ref<engine::Text> PriceText, ExpireText;
    engine::Ref<engine::Node> NoRestore;
    engine::StepHandle _noRestore;
    OpenPos _openPosition = OpenPos::Lobby; // for the reports of the next visit
};
