#pragma once
#include "engine/core/Component.h"

namespace engine {
class Button;
}

struct ActivityStateChangeEvent;
struct BackToMainMapEvent;
struct BuySuccessEvent;
struct MachineStateChangeEvent;
struct MachineStateChangeSpinModeEvent;

// The bar at the top of lobby and machines, with the gear. In a machine it leads back to the lobby, once the
// reels rest.
class MainMapBar : public engine::Component {
    COMPONENT(MainMapBar, engine::Component)
public:
    void OnStart() override;
    void BackButtonDown();
    void OnSettingButtonDown();
    void OnBuyButtonDown() { OpenStore(); }
    static void OpenStore();  // also from elsewhere in the lobby
    void OnBuyCredditsDown(); // a touch of the credits
    void OnDealButtonDown();
    void OnVIPButtonDown();
    void OnSuperVipButtonDown();
    void OpenPiggyBank();

private:
    void OnBackToMainMap(const BackToMainMapEvent&) { BackButtonDown(); }
    void OnMachineStateChange(const MachineStateChangeEvent&) { RefreshBackButton(); }
    void OnSpinModeChange(const MachineStateChangeSpinModeEvent&) { RefreshBackButton(); }
    void RefreshBackButton();
    void OnBuySuccess(const BuySuccessEvent&) { RefreshSuperVipButton(); } // payers are offered the card
    void RefreshSuperVipButton();
    void OnActivityStateChange(const ActivityStateChangeEvent&) { RefreshPiggySale(); }
    void RefreshPiggySale();
    engine::Step Attract(engine::Ref<engine::Node> particle, double seconds); // again and again

    engine::Ref<engine::Button> BackButton; // the lobby has none
    engine::Ref<engine::Node> SettingButton, BuyButtonParticle, DealButtonParticle;
    engine::Ref<engine::Node> VIPButtonParticle, SuperVipButton, PiggySale; // machines have none
};
