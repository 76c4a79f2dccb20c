#pragma once
#include "activities/props/PropsTestConsole.h"
#include "activities/snakes/rules/NewSnakeLadderUserData.h"

// The testers' console of snakes and ladders, with the rolls that are to come.
class NewSnakeLadderTestController : public PropsTestConsole {
    COMPONENT(NewSnakeLadderTestController, PropsTestConsole)
public:
    void RefreshGamePath(); // plans them anew
    void RefreshGameInfo();

private:
    const PropsActivity* Event() const override;
    PropsUserData& Data() override { return _data; }
    std::vector<Value> OwnValues() override;
    std::string DataText() const override { return _data.ToString(); }
    void ReadRecord() override;
    void WriteRecord() override;
    void ClearData() override { _data = {}; }
    void RecomputePrize() override;

    NewSnakeLadderUserData _data;
};
