#pragma once
#include "lobby/billboards/BillBoardBase.h"

#include <string>

// Shows a new machine, and leads to it.
class NewMachineBillboard : public BillBoardBase {
    COMPONENT(NewMachineBillboard, BillBoardBase)
public:
    void OnClick() override { OnBoardClick(); }

private:
    void OnBoardClick();

    std::string MachineName;
};
