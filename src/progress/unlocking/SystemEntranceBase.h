#pragma once
#include "engine/core/Component.h"
#include "tables/SystemType.h"

namespace engine {
class Button;
class Image;
} // namespace engine

class SystemEntranceLockView;

// Base of the lobby's entrances to features that open at a level, which the table SystemUnlockHandle names.
// Until then a lock lies over the entrance. Once the player comes to the lobby with that level, and no window
// is open any more, the entrance begins its guide.
class SystemEntranceBase : public engine::Component {
    COMPONENT(SystemEntranceBase, engine::Component)
public:
    void OnStart() override;
    void OnEnable() override;
    void OnFrame() override;
    void OnDisable() override;

    // For the guide.
    void PlayUnlockEffect(); // the lock breaks
    bool IsLocked() const { return _isLocked; }
    SystemType System() const { return _type; }
    engine::Ref<engine::Button> GetClickButton() const { return ClickButton; }

private:
    void SetLockView(bool isLocked);
    void OnLockBroken() { SetLockView(false); }

    SystemType _type = SystemType::None;
    engine::Ref<engine::Button> ClickButton;
    std::vector<engine::Ref<engine::Node>> NormalView; // to be seen once it is open
    std::vector<engine::Ref<engine::Image>> GrayIcon;  // in the shade until then
    engine::Ref<SystemEntranceLockView> _lockView;
    bool _isLocked = false;
};
