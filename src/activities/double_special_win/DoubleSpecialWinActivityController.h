#pragma once
#include "activities/ActivityStoreExtras.h"
#include "framework/SimpleSingleton.h"

class DoubleSpecialWinTag;
class StoreTipsExtraGrid;
struct ActivityStateChangeEvent;
struct BuySuccessEvent;
struct LoadSceneFinishedEvent;

// Shows where the buff is for sale that pays the next special win twice, and lets machines use it.
class DoubleSpecialWinActivityController : public SimpleSingleton<DoubleSpecialWinActivityController> {
public:
    void Init();

    void TryUseBuff(std::uint64_t win); // that its banner counts
    bool CanShowEffect = false;         // a win was paid twice; whoever shows that clears it

private:
    void OnActivityStateChange(const ActivityStateChangeEvent& event);
    void OnBuySuccess(const BuySuccessEvent& event);
    void OnSceneLoadFinish(const LoadSceneFinishedEvent&) { Refresh(); }
    void ActivityOpen();
    void Refresh();
    void TryRegisterTipExtraGrid();

    engine::Ref<DoubleSpecialWinTag> _tag;
    engine::Ref<StoreTipsExtraGrid> _tipExtraGrid; // of the last purchase
    ActivityStoreExtras _store;
};
