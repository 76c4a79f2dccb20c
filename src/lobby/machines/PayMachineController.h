#pragma once
#include "lobby/machines/MapMachineController.h"

#include <vector>

namespace engine {
class Animator;
class Graphic;
} // namespace engine

enum class PayMachineDisplayState;

// The lock of a machine for those who have paid: it hangs there, falls, or is gone.
class PayMachineLock : public engine::Component {
    COMPONENT(PayMachineLock, engine::Component)
public:
    void UpdateView(PayMachineDisplayState state, Callback<> onUnlockEnd);

private:
    void OnUnlockEnd() { _onUnlockEnd(); }

    engine::Ref<engine::Animator> _animator;
    Callback<> _onUnlockEnd;
};

// The entry of such a machine. While it is locked, a tap tells how to open it.
class PayMachineController : public MapMachineController {
    COMPONENT(PayMachineController, MapMachineController)
public:
    void ShowMachine() override;
    void OnClick() override;

private:
    void InitMachineLockBehaviour();
    PayMachineDisplayState State() const;

    engine::Ref<PayMachineLock> _payMachineLock;
    std::vector<engine::Ref<engine::Graphic>> _grayImages; // while it is locked
};
