#pragma once
#include "activities/bingo/rules/NewBingoActivity.h"
#include "activities/props/PropsTestConsole.h"

// The testers' console of bingo, with the balls that are to come.
class NewBingoTestController : public PropsTestConsoleOf<NewBingoActivity> {
    COMPONENT(NewBingoTestController, PropsTestConsoleOf<NewBingoActivity>)
public:
    void ShowBingoes();
    void RefreshGame();
    void RefreshMap();

private:
    std::vector<Value> OwnValues() override { return {{"SmallLevel", &_data.SmallLevel}}; }
};
