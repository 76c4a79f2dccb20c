#pragma once
#include "core/features/CoreSmallGameBase.h"

#include <vector>

class WheelConfig;
struct WheelData;

// One or more wheels that multiply the bet. Each is drawn when the player turns it, so nothing is calculated
// ahead.
class CoreWheel : public CoreOfState<::SmallGameState::Wheel> {
public:
    std::optional<MachineTestIndieGameResult>
    SimulateUserPlay(CoreMachine& machine, std::uint64_t betAmount) override;
    bool IsEndLeftToNextSpin() const override { return true; }

    // The wheels that the machine's last win has brought, in the order of its payout row.
    static std::vector<const WheelConfig*> InitWheelConfigs(const CoreMachine& machine);
    static std::vector<const WheelData*>
    InitWheelDatas(const std::vector<const WheelConfig*>& configs, CoreMachine& machine);
};
