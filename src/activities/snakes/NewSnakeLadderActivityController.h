#pragma once
#include "activities/props/PropsActivityController.h"
#include "framework/SimpleSingleton.h"

// Shows snakes and ladders. A player's very first run begins without dice: they are on the board.
class NewSnakeLadderActivityController
    : public SimpleSingleton<NewSnakeLadderActivityController, PropsActivityController> {
public:
    void ReportCancelAutoPopSpinRuler() override;
    bool HasTutorial() const override { return Activity()->UserData().NeedTutorial; }
    void ReportPrimaryView() override;

private:
    Traits GetTraits() const override;
};
