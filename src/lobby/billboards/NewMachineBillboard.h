#pragma once
#include "ui/billboards/BillBoardBase.h"

#include <string>

struct MachineUnlockEvent;

// Shows one of the machines that have opened last for this player, and leads to it.
class NewMachineBillboard : public BillBoardBase {
    COMPONENT(NewMachineBillboard, BillBoardBase)
public:
    void OnStart() override;
    void OnClick() override { OnBoardClick(); }

private:
    void ChooseMachine();
    void OnMachineUnlock(const MachineUnlockEvent&) { ChooseMachine(); }
    void OnBoardClick();

    int _openedLater = 0; // as many others have opened after it
    std::string _machineName;
};
