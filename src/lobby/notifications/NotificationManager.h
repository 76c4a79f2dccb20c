#pragma once
#include "engine/core/Event.h"
#include "framework/SimpleSingleton.h"

struct AllPopWindowsCloseEvent;

// Whether the player wants reminders. Two switches decide: the phone's permission and the game's own, which
// follows when the permission changes. It invites players to switch them on, and sends a gift by mail for
// each time that they have been on for long enough.
class NotificationManager : public SimpleSingleton<NotificationManager> {
public:
    void Init();

    void ToggleNotificationSend(bool enable);                    // the game's switch
    void GoToNotificationSetting();                              // the phone's
    void MarkPopupThanksTip() { _waitForPopupThanksTip = true; } // if the player comes back with a permission
    void CheckIfNeedPopTip(); // the invitation, if it is due; after all windows

    bool IsNotificationSettingEnable() const; // the phone permits them
    bool IsNotificationSendEnable() const;    // the game sends them
    bool IsNotificationWorking() const { return IsNotificationSettingEnable() && IsNotificationSendEnable(); }

    engine::Event<> Event_NotificationStateChanged; // of either switch

private:
    void OnGamePause(bool isAway);
    void OnWindowsClosed(const AllPopWindowsCloseEvent& event);
    void CheckNotificationBonus();

    bool _waitsForWindows = false; // the invitation would cover them
    bool _lastSetting = false;     // the phone's permission when the player left
    bool _waitForPopupThanksTip = false;
};
