#include "store/packages/TwoStoreController.h"

#include "config/GroupConfig.h"
#include "engine/core/Node.h"
#include "events/StoreEvents.h"
#include "framework/TovrelEventManager.h"
#include "store/StoreController.h"
#include "store/packages/StoreItem.h"
#include "utility/RandomUtility.h"

COMPONENT_TYPE(TwoStoreController, FIELD(_storeItems), FIELD(Panels))

void TwoStoreController::OnStart() {
    TovrelEventManager::instance().AddListener(this, &TwoStoreController::OnBuySuccess);
}

// He can play on.
void TwoStoreController::OnBuySuccess(const BuySuccessEvent&) {
    if (IsLive())
        Close();
}

void TwoStoreController::Show() {
    PopUpWithExitButton::Show();
    StoreController::Instance().BeginVisit(
        StoreType::SmallBuy, OpenPos::Auto, /*isReported=*/!std::exchange(_hasOpened, true));
    ShowAnotherPanel();
    const std::vector<int>& products = GroupConfig::Instance().GetProductIDArray(StoreType::SmallBuy);
    for (const auto& item : _storeItems)
        item->InitStoreItem(products);
}

void TwoStoreController::ShowAnotherPanel() {
    std::vector<int> others;
    for (int panel = 0; panel < std::ssize(Panels); ++panel) {
        Panels[static_cast<std::size_t>(panel)]->SetActive(false);
        if (panel != _lastPanelID || Panels.size() == 1)
            others.push_back(panel);
    }
    _lastPanelID = RandomUtility::RandomIndexWithoutRandomGenerator(others);
    Panels[static_cast<std::size_t>(_lastPanelID)]->SetActive(true);
}
