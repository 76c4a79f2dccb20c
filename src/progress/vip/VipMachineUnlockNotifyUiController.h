#pragma once
#include "ui/windows/PopUpControler.h"

namespace engine {
class Image;
class Text;
} // namespace engine

// Tells the player that a new VIP level has opened machines. Once it has closed, the lobby shows them falling
// open.
class VipMachineUnlockNotifyUiController : public PopUpControler {
    COMPONENT(VipMachineUnlockNotifyUiController, PopUpControler)
public:
    static void HandleVipLvUp(int level); // shows nothing if there are no such machines

    void Open() override; // once, however often it is asked for
    void Hide() override;

private:
    engine::Ref<engine::Text> UnlockCountText, VipLevel;
    engine::Ref<engine::Image> VipIcon;
    bool _isWaitingForOpen = false;
};
