#pragma once
#include "framework/Callback.h"
#include "framework/SimpleSingleton.h"

#include <deque>
#include <string>
#include <vector>

// How the queue talks to a window. Whoever has a window keeps one of these as long as the window lives.
struct WindowInfo : engine::Object {
    std::string Name; // by which scripts know it
    Callback<> Open;
    // For the back key; without it the window stays open. It hides itself and answers true, or answers false
    // if it can't be closed now or is closing already. No answer comes if it is forced shut meanwhile.
    Callback<Callback<bool>> Close;
    Callback<> ForceToCloseImmediately;
    // Where it lies on the screen: in higher layers above lower ones, and in each by its place, which it gets
    // when it asks to open.
    int Layer = 0, Place = 0;
};

// One window is open at a time; others wait for their turn. Some stand above this queue and don't hold it up:
// they open at once, the topmost is closed first, and as long as one is open no window counts as closed.
class WindowManager : public SimpleSingleton<WindowManager> {
public:
    WindowManager();

    void ApplyToOpen(WindowInfo& window, bool overLap = false); // true forces the open one shut, for good
    void OpenAbove(WindowInfo& window);
    void TellClosed(WindowInfo& window);
    void Withdraw(WindowInfo& window); // before it has had its turn
    void BackWindow();                 // asks the open one to close
    void ClearAllWindows();

    // Only if it is waiting.
    void SetAsFirstWindow(WindowInfo& window);
    void SetAsLastWindow(WindowInfo& window);

    bool IsThereOpeningWindow() const { return TopWindow() != nullptr; }
    bool IsOpeningOrWaiting(WindowInfo& window) const;

private:
    WindowInfo* TopWindow() const; // null if none is open
    void OpenNext();
    void TellAllClosed() const; // if they are

    int _lastPlace = 0; // who asks later is higher, also if he has to wait
    engine::Ref<WindowInfo> _openingWindow;
    std::vector<engine::Ref<WindowInfo>> _windowsAbove;     // some may have been destroyed
    std::deque<engine::Ref<WindowInfo>> _pendingWindowList; // the next one first
};
