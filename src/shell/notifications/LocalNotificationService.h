#pragma once
#include "framework/SimpleSingleton.h"

#include <optional>
#include <string>
#include <vector>

struct LocalNotification {
    int ID = 0;
    std::uint64_t Time = 0; // when it is due: seconds since 1970, UTC
    std::string Title, Content;
    std::string LargeImg;    // a file with a picture; may be empty
    std::string ExtraParams; // what the game wants to hear when a tap on the notification has opened it
};

// The phone's service for notifications. A desktop has none that outlives the game, so this one keeps what is
// scheduled, and whether the player permits it, in a file of the player's folder.
class LocalNotificationService : public SimpleSingleton<LocalNotificationService> {
public:
    LocalNotificationService();

    void Send(LocalNotification notification); // in place of one with the same id
    void RemoveAll();

    bool IsPermitted() const { return _isPermitted; }
    void OpenSettings();           // where the player permits notifications, or no longer
    void Permit(bool isPermitted); // the player's choice there, which leads back to the game

private:
    void Load();
    void Save() const;

    bool _isPermitted = false;
    std::vector<LocalNotification> _scheduled;
};
