#pragma once
#include "engine/core/Event.h"
#include "framework/Singleton.h"
#include "utility/DateTime.h"

// Tells when a new day begins for the player, at midnight by the server's clock, and of each day only once.
class StartOfDayCountDown : public Singleton<StartOfDayCountDown> {
    COMPONENT(StartOfDayCountDown, Singleton<StartOfDayCountDown>)
public:
    void OnStart() override;
    void OnFrame() override;

    engine::Event<> onStartOfDay;

private:
    std::chrono::local_days _today;
    std::chrono::local_days _lastTold; // a clock may go back over midnight
};
