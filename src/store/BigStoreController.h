#pragma once
#include "shell/windows/PopUpWithExitButton.h"

class StoreItem;

// The store: all packages of credits, the dearest in front.
class BigStoreController : public PopUpWithExitButton {
    COMPONENT(BigStoreController, PopUpWithExitButton)
public:
    void Show() override;

private:
    std::vector<engine::Ref<StoreItem>> _storeItems;
};
