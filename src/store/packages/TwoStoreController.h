#pragma once
#include "ui/windows/PopUpWithExitButton.h"

class StoreItem;
struct BuySuccessEvent;

// The small store for players who have run out of credits.
class TwoStoreController : public PopUpWithExitButton {
    COMPONENT(TwoStoreController, PopUpWithExitButton)
public:
    void OnStart() override;
    void Show() override;

private:
    void OnBuySuccess(const BuySuccessEvent&);
    void ShowAnotherPanel();

    std::vector<engine::Ref<StoreItem>> _storeItems;
    std::vector<engine::Ref<engine::Node>> Panels; // pictures; another one each time
    int _lastPanelID = -1;                         // none yet
    bool _hasOpened = false;                       // in this scene: the reports count it once
};
