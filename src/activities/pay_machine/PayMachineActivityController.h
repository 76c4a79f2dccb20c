#pragma once
#include "engine/core/Object.h"
#include "framework/SimpleSingleton.h"

#include <string>

namespace engine {
class Node;
}

class PayMachineActivity;
enum class PayMachineDisplayState;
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
    void ActivityOpen();
    void OnActivityStateChange(const ActivityStateChangeEvent& event);
    void OnPayMachineActivityStateChange(PayMachineDisplayState state);
    void OnLoadSceneFinished(const LoadSceneFinishedEvent& event);
    void TryShowEntrance();
    void PlaceEntrance(const std::string& scene);
    void HideEntrance();

    PayMachineActivity* _activity = nullptr; // while it is open
    engine::Ref<engine::Node> _entrance;
};
