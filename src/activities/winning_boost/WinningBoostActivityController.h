#pragma once
#include "activities/ActivityStoreExtras.h"
#include "framework/SimpleSingleton.h"
#include "ui/windows/ActivityIcon.h"

class WinningBoostEntrance;
struct ActivityStateChangeEvent;
struct AfterFinishedSceneEvent;
struct PayMachineStateRefreshEvent;

// The boost's icon, what it adds to the store, and its windows. Ends buffs when their time is over.
class WinningBoostActivityController : public SimpleSingleton<WinningBoostActivityController> {
public:
    void Init();
    void Tick(); // every frame

    void OnEntranceClick();
    static void TryPopInfoWindow();

private:
    void OnActivityStateChange(const ActivityStateChangeEvent& event);
    void OnPayMachineStateRefresh(const PayMachineStateRefreshEvent&) { ActivityOpen(); }
    void OnAfterFinishedScene(const AfterFinishedSceneEvent& event);
    void ActivityOpen();
    void ActivityClose();

    void UpdateEntranceView();
    void TryPopActivityView();
    void TryPopGuidance(bool force);
    void TryPopCollectWindow(std::uint64_t credits);

    ActivityIcon<WinningBoostEntrance> _entrance; // while the event is open and its machine shows
    ActivityStoreExtras _store;
    std::uint64_t _nextCanShowGuidanceStamp = 0; // seconds since 1970
    bool _hasPopedCollectWindow = false;         // in this run
};
