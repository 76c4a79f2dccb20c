#pragma once
#include "framework/SimpleSingleton.h"
#include "utility/DateTime.h"

#include <optional>
#include <string>
#include <vector>

struct LocalNotification {
    int ID = 0;
    std::uint64_t Time = 0; // when it is due: seconds since 1970, UTC; the service works it out
    std::string Title, Content;
    std::string LargeImg;    // a file with a picture; may be empty
    std::string ExtraParams; // what the game wants to hear when a tap on the notification has opened it
};

// The phone's service for notifications. A desktop has none that outlives the game, so this one keeps what is
// scheduled, and whether the player permits it, in a file of the player's folder. As long as the game only
// rests, its entry in the task bar tells what has become due.
class LocalNotificationService : public SimpleSingleton<LocalNotificationService> {
public:
    LocalNotificationService();

    void Send(LocalNotification notification, TimeSpan delay);
    void RemoveAll();

    // What has become due since the last call, if the player permits it: its title. He is shown that, so if
    // he comes back now he has tapped it.
    std::optional<std::string> ShowDue();
    void Tap(int id); // throws std::runtime_error if none with that id is scheduled
    std::optional<std::string> TakeOpeningNotification(); // ExtraParams of the one that was tapped, once

    bool IsPermitted() const { return _isPermitted; }
    void OpenSettings();           // where the player permits notifications, or no longer
    void Permit(bool isPermitted); // the player's choice there, which leads back to the game

private:
    void Load();
    void Save() const;

    bool _isPermitted = false;
    std::vector<LocalNotification> _scheduled;
    std::optional<std::string> _opening;
};
