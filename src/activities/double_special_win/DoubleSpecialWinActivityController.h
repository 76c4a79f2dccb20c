#pragma once
#include "activities/ActivityStoreExtras.h"
#include "framework/SimpleSingleton.h"
#include "ui/windows/ActivityIcon.h"

class DoubleSpecialWinTag;
class StoreTipsExtraGrid;
struct ActivityStateChangeEvent;
struct LoadSceneFinishedEvent;

// Shows where the buff is for sale that pays the next special win twice.
class DoubleSpecialWinActivityController : public SimpleSingleton<DoubleSpecialWinActivityController> {
public:
    void Init();

private:
    void OnActivityStateChange(const ActivityStateChangeEvent& event);
    void OnSceneLoadFinish(const LoadSceneFinishedEvent&) { Refresh(); }
    void ActivityOpen();
    void Refresh();
    void TryRegisterTipExtraGrid();

    ActivityIcon<DoubleSpecialWinTag> _tag;
    engine::Ref<StoreTipsExtraGrid> _tipExtraGrid; // of the last purchase
    ActivityStoreExtras _store;
};
