#pragma once
#include "engine/core/Object.h"
#include "framework/SimpleSingleton.h"

class BillBoard;
class BillBoardBase;

// Where features bring their panels into the lobby's carousel. They go with the lobby, so add them after each
// load of it. Those that the lobby has by itself stand in its template, which loads their pictures ahead.
//
//   BillBoardManager::Instance().Add(*UIUtility::CreateObj(path)->Get<BillBoardBase>());
class BillBoardManager : public SimpleSingleton<BillBoardManager> {
public:
    void Init(BillBoard& billBoard);

    void Add(BillBoardBase& panel); // without a lobby it is destroyed at once
    void Delete(BillBoardBase& panel);

private:
    engine::Ref<BillBoard> _billBoard; // null outside the lobby
};
