/*
 * Runs one slot for the open window, a queue behind it and a separate list of windows above.
 * ApplyToOpen fills the slot or the queue; TellClosed or a positive answer in BackWindow frees the
 * slot, and OpenNext fills it again. When nothing is open any more, the event for it is raised.
 */
#include "ui/windows/WindowManager.h"

#include "engine/core/Log.h"
#include "engine/core/World.h"
#include "events/SceneEvents.h"
#include "framework/TovrelEventManager.h"

#include <algorithm>
#include <tuple>
#include <utility>

WindowManager::WindowManager() {
    engine::World::Current().status.Add(
        this, "window", [this] { return TopWindow() ? TopWindow()->Name : ""; });
}

WindowInfo* WindowManager::TopWindow() const {
    WindowInfo* top = _openingWindow;
    for (WindowInfo* window : _windowsAbove) {
        // Layer is compared first and Place only among equals: layer 1 with place 2 lies above
        // layer 0 with place 9.
        if (window && (!top || std::tie(window->Layer, window->Place) > std::tie(top->Layer, top->Place)))
            top = window;
    }
    return top;
}

void WindowManager::ApplyToOpen(WindowInfo& window, bool overLap) {
    window.Place = ++_lastPlace;
    if (_openingWindow && !overLap) {
        _pendingWindowList.push_back(&window);
        return;
    }
    // The slot holds the new window before the old one is forced shut. ForceToCloseImmediately
    // must therefore not call TellClosed, which would see a mismatch and clear all windows, the
    // new one included.
    if (const engine::Ref<WindowInfo> forced = std::exchange(_openingWindow, &window))
        forced->ForceToCloseImmediately();
    window.Open();
}

void WindowManager::OpenAbove(WindowInfo& window) {
    window.Place = ++_lastPlace;
    _windowsAbove.push_back(&window);
    window.Open();
}

void WindowManager::TellClosed(WindowInfo& window) {
    if (std::erase(_windowsAbove, &window) > 0) {
        TellAllClosed();
        return;
    }
    if (_openingWindow != &window) {
        engine::LogWarning("The window applying to close is different from the window openning!!");
        ClearAllWindows();
        return;
    }
    OpenNext();
}

void WindowManager::Withdraw(WindowInfo& window) {
    std::erase(_pendingWindowList, &window);
}

bool WindowManager::IsOpeningOrWaiting(WindowInfo& window) const {
    return _openingWindow == &window ||
        std::count(_pendingWindowList.begin(), _pendingWindowList.end(), &window) > 0;
}

void WindowManager::OpenNext() {
    _openingWindow = nullptr;
    while (!_openingWindow && !_pendingWindowList.empty()) { // some may have been destroyed
        _openingWindow = _pendingWindowList.front();
        _pendingWindowList.pop_front();
    }
    if (_openingWindow)
        _openingWindow->Open();
    else
        TellAllClosed();
}

void WindowManager::TellAllClosed() const {
    if (!IsThereOpeningWindow())
        TovrelEventManager::instance().Raise(AllPopWindowsCloseEvent());
}

void WindowManager::BackWindow() {
    const engine::Ref<WindowInfo> window = TopWindow();
    if (!window || !window->Close)
        return;
    // Settled before Close, since the answer may come later, when the slot has changed.
    const bool isAbove = window != _openingWindow;
    // A window that answers true here must not call TellClosed as well: the queue has moved on by
    // then.
    window->Close([this, window, isAbove](bool isClosed) {
        if (!isClosed)
            return;
        if (!isAbove)
            return OpenNext();
        std::erase(_windowsAbove, window);
        TellAllClosed();
    });
}

void WindowManager::ClearAllWindows() {
    std::deque<engine::Ref<WindowInfo>> windows = std::exchange(_pendingWindowList, {});
    windows.push_front(std::exchange(_openingWindow, nullptr));
    // With A open, B and then C above it and D waiting, the order of closing is C, B, A, D. All
    // three members are emptied before the first call, so a window opened meanwhile is not swept
    // away.
    for (const auto& window : std::exchange(_windowsAbove, {}))
        windows.push_front(window);
    for (const auto& window : windows) {
        if (window)
            window->ForceToCloseImmediately();
    }
    TellAllClosed(); // unless one of them has opened another
}

void WindowManager::SetAsFirstWindow(WindowInfo& window) {
    if (std::erase(_pendingWindowList, &window) > 0)
        _pendingWindowList.push_front(&window);
}

void WindowManager::SetAsLastWindow(WindowInfo& window) {
    if (std::erase(_pendingWindowList, &window) > 0)
        _pendingWindowList.push_back(&window);
}
