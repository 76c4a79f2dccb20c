#pragma once
#include "activities/bingo/rules/NewBingoUserData.h"
#include "activities/props/PropsTestConsole.h"

class NewBingoActivity;

// The testers' console of bingo, with the balls that are to come.
class NewBingoTestController : public PropsTestConsole {
    COMPONENT(NewBingoTestController, PropsTestConsole)
public:
    void ShowBingoes();
    void RefreshGame();
    void RefreshMap();

private:
    const PropsActivity* Event() const override;
    PropsUserData& Data() override { return _data; }
    std::vector<Value> OwnValues() override { return {{"SmallLevel", &_data.SmallLevel}}; }
    std::string DataText() const override { return _data.ToString(); }
    void ReadRecord() override;
    void WriteRecord() override;
    void ClearData() override { _data = {}; }
    void RecomputePrize() override;

    NewBingoUserData _data;
};
