#pragma once
#include "ui/billboards/BillBoardBase.h"

// Leads to the machines for VIPs.
class VipMachineBillboard : public BillBoardBase {
    COMPONENT(VipMachineBillboard, BillBoardBase)
public:
    void OnClick() override;
};
