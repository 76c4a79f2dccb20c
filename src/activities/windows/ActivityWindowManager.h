#pragma once
#include "engine/core/Object.h"
#include "framework/SimpleSingleton.h"

#include <map>

class ActivityBase;
class BillBoardBase;
enum class ActivityType;
struct ActivityData;
struct ActivityStateChangeEvent;
struct LoadSceneFinishedEvent;

// The windows and billboards of timed events, which their rows of the schedule name and their bundles bring:
// a panel in the lobby's carousel as long as the event is open, an announcement once a day, and a last word
// when it is over. Those classes are in ActivityPopViews.h and ActivityBillboards.h.
class ActivityWindowManager : public SimpleSingleton<ActivityWindowManager> {
public:
    void Init();
    void TryShow(); // the announcements that are due

private:
    void OnActivityStateChange(const ActivityStateChangeEvent& event);
    void OnLoadSceneFinished(const LoadSceneFinishedEvent& event);
    void TryShowBillBoard(const ActivityBase& activity);
    static void TryShowActivityCloseWindow(const ActivityData& data);

    std::map<ActivityType, engine::Ref<BillBoardBase>> _activityBillBoardBase; // null outside the lobby
};
