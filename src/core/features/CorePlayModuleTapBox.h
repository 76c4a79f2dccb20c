#pragma once
#include "core/features/CorePlayModule.h"

// The player taps boxes, chips, scrolls, ducks or money bags, one board for each machine. The state ends with
// the board.
class CorePlayModuleTapBox : public CorePlayModule {
public:
    CorePlayModuleTapBox(CoreMachine& machine, ICoreGenerator& generator);

    // Also without a win. Ducks and money bags come by chance, which draws from the machine's generator.
    static bool CheckTriggerTapBox(CoreMachine& machine, const CoreSpinResult& result);

    // When the board is paid, and left: boxes after the win of the spin, all others with it.
    static SmallGameMomentType PrizeMoment(const BasicConfig& basic);

    void Enter() override;

private:
    void CheckSwitchSmallGameStateFront(CoreSpinResult&) override;
    void CheckSwitchSmallGameStateBehind(CoreSpinResult&) override;
};
