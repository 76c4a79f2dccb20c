#pragma once
#include "ui/billboards/BillBoardBase.h"

// Leads from the lobby's carousel to the older album.
class CollectCardBillboard : public BillBoardBase {
    COMPONENT(CollectCardBillboard, BillBoardBase)
public:
    void OnClick() override;
};
