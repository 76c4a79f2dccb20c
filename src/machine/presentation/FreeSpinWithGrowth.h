#pragma once
#include "machine/presentation/FreeSpinController.h"

#include <vector>

// Where later free spins multiply their wins by more: marks in a row which of them this is. The last mark
// stands for all that follow.
class FreeSpinWithGrowth : public FreeSpinController {
    COMPONENT(FreeSpinWithGrowth, FreeSpinController)
public:
    engine::Step SetCurrentAndTotalCount(int current, int total) override;

private:
    void ShowIndex(int index);

    std::vector<engine::Ref<engine::Node>> FreeSpinIndexObjects;
    float CountUpdateDelayTime = 0.7f; // seconds after the count
};
