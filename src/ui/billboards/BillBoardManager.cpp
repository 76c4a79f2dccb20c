/*
 * Hands panels on to the carousel last given to Init. Without one, an added panel is destroyed and
 * a deletion does nothing.
 */
#include "ui/billboards/BillBoardManager.h"

#include "engine/core/Node.h"
#include "ui/billboards/BillBoard.h"
#include "ui/billboards/BillBoardBase.h"

void BillBoardManager::Init(BillBoard& billBoard) {
    _billBoard = &billBoard;
}

void BillBoardManager::Add(BillBoardBase& panel) {
    if (_billBoard)
        _billBoard->Add(panel);
    else
        panel.GetNode().Destroy();
}

void BillBoardManager::Delete(BillBoardBase& panel) {
    if (_billBoard)
        _billBoard->Delete(panel);
}
