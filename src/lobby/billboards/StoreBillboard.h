#pragma once
#include "ui/billboards/BillBoardBase.h"

// Leads players who have never paid to the store. All others don't see it.
class StoreBillboard : public BillBoardBase {
    COMPONENT(StoreBillboard, BillBoardBase)
public:
    void OnStart() override;
    void OnClick() override;
};
