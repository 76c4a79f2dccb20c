#pragma once
#include "ui/windows/PopUpControler.h"

class MaskClickLayerItem;
class MaskForceClick;

// Shows the player where his free gift is: all goes dark but for the button that leads to the store.
class StoreDailyBonusGuidancePopWindow : public PopUpControler {
    COMPONENT(StoreDailyBonusGuidancePopWindow, PopUpControler)
public:
    void OnStart() override;
    void Show() override;
    void Hide() override;
    void OnFrame() override;

private:
    engine::Ref<MaskForceClick> Mask;
    engine::Ref<engine::Node> Frame; // around the button

    engine::Ref<MaskClickLayerItem> _target; // the button, above the dark while the window is open
};
