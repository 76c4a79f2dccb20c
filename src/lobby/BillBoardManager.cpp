/*
 * Passes panels on to the billboard given to Init. Before that, Add destroys the panel's node and
 * Delete does nothing.
 */
#include "lobby/BillBoardManager.h"

#include "engine/core/Node.h"
#include "lobby/BillBoard.h"
#include "lobby/BillBoardBase.h"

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
