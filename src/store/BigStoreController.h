#pragma once
#include "engine/core/Step.h"
#include "store/StoreController.h"
#include "ui/windows/PopUpWithExitButton.h"

#include <optional>

namespace engine {
class Button;
} // namespace engine

// The store: a panel with all packages of credits, and one with the deals of the moment.
class BigStoreController : public PopUpWithExitButton {
    COMPONENT(BigStoreController, PopUpWithExitButton)
public:
    void OnStart() override;
    void OnEnable() override;
    void Show() override;
    void Hide() override;

    void SwitchPanel(BigStorePanelType panel, int discountId = 0);
    void HideBigStoreAndDoSome(Callback<> closeAction); // before any offer that follows a visit
    // Once in a scene it counts as opened, and the reports name the place of that time.
    void BeginVisit(OpenPos position);
    void SwitchToBuy() { SwitchPanel(BigStorePanelType::Buy); }
    void SwitchToDeal() { SwitchPanel(BigStorePanelType::Deal); }

    static engine::Event<>& OnBigStoreClose() { return StoreController::Instance().OnBigStoreClose; }

protected:
    void SelfClose(const Callback<>& closed) override;

private:
    void RefershDealToggle();
    engine::Step ReportStay();

    engine::Ref<engine::Node> BuyPanel, DealItemPanel;
    engine::Ref<engine::Button> _buyToggle, _dealToggle; // the one of the open panel is switched off
    Callback<> _closeAction;                             // once
    std::optional<OpenPos> _openPosition;
    std::int64_t _showTime = 0; // milliseconds since 1970
    bool _purchaseTry = false;  // during this visit
};
