#pragma once
#include "ui/windows/PopUpWithExitButton.h"

namespace engine {
class Image;
class Text;
} // namespace engine

// What each VIP level adds, and how far the player is on the way to the next one.
//
//   UIManager::Instance().ShowPopup<VIPUIController>("Map/VIP/VIPUI");
class VIPUIController : public PopUpWithExitButton {
    COMPONENT(VIPUIController, PopUpWithExitButton)
public:
    void Show() override;

private:
    void ShowVIPPoint();

    engine::Ref<engine::Image> NextLevelIcon;
    engine::Ref<engine::Text> CurrPointText, NextLevelNoteText;
};
