#pragma once
#include "ui/windows/ActivityPopWindow.h"

class PropsActivity;
class PropsActivityController;

// How a window of an event with props opens.
struct PropsWindowInfo {
    std::any about{};                       // what the window takes by About
    Callback<> onMainClick{}, onTurnBack{}; // what follows
    bool wait = false;     // for its turn in the queue of windows, instead of opening at once above it
    bool hasMusic = false; // the event's, as long as it is open
};

// Base of the windows that both events with props have. The controller makes them and hands over the event.
// TurnBack and the main button leave the window for what follows; Close leaves it without, and so it goes
// when the event ends or another window takes its place.
class PropsPopWindow : public ActivityPopWindow {
    COMPONENT(PropsPopWindow, ActivityPopWindow)
public:
    void Open(PropsActivityController& controller, PropsActivity& context, PropsWindowInfo info);
    void Open() override; // from its template alone, as the schedule may ask: there is nothing to show
    void TurnBack() { LeaveFor(_windowInfo.onTurnBack); }
    void OnMainButtonClick() { LeaveFor(_windowInfo.onMainClick); }

    void Show() override;
    void Hide() override; // also when it is forced shut

protected:
    PropsActivityController* _controller = nullptr; // there from Open on
    engine::Ref<PropsActivity> _context;            // there in Show and as long as the window is open
    PropsWindowInfo _windowInfo;

private:
    void LeaveFor(Callback<>& next);
};
