#pragma once
#include "activities/windows/ActivityBillboards.h"

// The season's panel in the lobby's carousel. It leads to the missions.
class PassBillborad : public ActivityBillboard {
    COMPONENT(PassBillborad, ActivityBillboard)
    void OnBoardClick() override;
};
