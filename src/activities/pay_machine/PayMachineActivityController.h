#pragma once
#include "framework/SimpleSingleton.h"
#include "ui/windows/ActivityIcon.h"

#include <string>

class PayMachineActivity;
class PayMachineActivityEntrance;
struct ActivityStateChangeEvent;
struct LoadSceneFinishedEvent;

// Tells the lobby which machines for paying players it may show, and them how to open those that are still
// locked: by an icon, until the first is open, and by a window.
class PayMachineActivityController : public SimpleSingleton<PayMachineActivityController> {
public:
    void Init();

    bool CheckSpecialMachineShouldShow(const std::string& machineName, const std::string& param) const;
    int GetActivityState() const; // -1 while the event is closed
    static void TryPopTips();

private:
    void FollowActivity(); // if it is open
    void OnActivityStateChange(const ActivityStateChangeEvent& event);
    void OnLoadSceneFinished(const LoadSceneFinishedEvent&) { UpdateEntrance(); }
    void UpdateEntrance();

    PayMachineActivity* _activity = nullptr; // while it is open
    ActivityIcon<PayMachineActivityEntrance> _entrance;
};
