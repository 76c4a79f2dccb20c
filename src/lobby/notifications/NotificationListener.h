#pragma once
#include "engine/core/World.h"
#include "framework/Callback.h"
#include "framework/SimpleSingleton.h"
#include "lobby/notifications/LocalNotificationService.h"
#include "ui/scenes/GameCycleListener.h"

// Tells which notification has opened the game, if one has, and then that the player is there: whoever takes
// all notifications back must not be first. The game's start counts as a return, and its end as a pause.
class NotificationListener : public SimpleSingleton<NotificationListener> {
public:
    void Init(Callback<const std::string&> onNotification, Callback<bool> onPause) {
        _onNotification = std::move(onNotification);
        _onPause = std::move(onPause);
        GameCycleListener::Instance().Event_GamePause.Add(this, &NotificationListener::OnPause);
        engine::World::Current().application.onQuit.Add(this, &NotificationListener::OnQuit);
        OnPause(false);
    }

private:
    void OnPause(bool isAway) {
        _isAway = isAway;
        if (!isAway) {
            if (const auto extraParams = LocalNotificationService::Instance().TakeOpeningNotification())
                _onNotification(*extraParams);
        }
        _onPause(isAway);
    }
    void OnQuit() {
        if (!_isAway)
            OnPause(true);
    }

    Callback<const std::string&> _onNotification; // what it has for the game
    Callback<bool> _onPause;
    bool _isAway = false;
};
