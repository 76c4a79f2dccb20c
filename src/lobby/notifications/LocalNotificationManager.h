#pragma once
#include "engine/core/Step.h"
#include "framework/SimpleSingleton.h"

#include <string>

struct NewLocalNotificationData;

// The reminders that the phone shows while the game is away. Whenever the player leaves, all that apply to
// him by then are scheduled anew; when he comes back all are taken back.
class LocalNotificationManager : public SimpleSingleton<LocalNotificationManager> {
public:
    void Init();

private:
    void HandleNotification(const std::string& extraParams); // which has opened the game
    void OnGamePause(bool isAway);
    void ScheduleAllNotifications();
    void Schedule(const NewLocalNotificationData& data);
    void ClearAllNotifications();
    engine::Step EnsureLargeImage(); // downloads the pictures that are missing

    engine::StepHost _steps;
};
