#pragma once
#include "activities/props/PropsTestConsole.h"
#include "activities/snakes/rules/NewSnakeLadderActivity.h"

// The testers' console of snakes and ladders, with the rolls that are to come.
class NewSnakeLadderTestController : public PropsTestConsoleOf<NewSnakeLadderActivity> {
    COMPONENT(NewSnakeLadderTestController, PropsTestConsoleOf<NewSnakeLadderActivity>)
public:
    void RefreshGamePath(); // plans them anew
    void RefreshGameInfo();

private:
    std::vector<Value> OwnValues() override;
    void WriteRecord() override;
};
