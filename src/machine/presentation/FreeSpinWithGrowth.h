#pragma once
#include "machine/presentation/FreeSpinController.h"

#include <vector>

// Where later free spins multiply their wins by more: marks which of them this is in a row, the last one for
// all that follow, and counts up at the end what they have won together.
class FreeSpinWithGrowth : public FreeSpinController {
    COMPONENT(FreeSpinWithGrowth, FreeSpinController)
public:
    engine::Step SetCurrentAndTotalCount(int current, int total) override;
    engine::Step PlayEndFreespinEffect(std::uint64_t winAmount) override;

private:
    void ShowIndex(int index);
    engine::Step CountWin(std::uint64_t amount);

    std::vector<engine::Ref<engine::Node>> FreeSpinIndexObjects;
    engine::Ref<engine::Text> WinAmountText;
    float CountUpdateDelayTime = 0.7f, PostDelay = 0.5f, PostInterval = 2; // seconds
};
