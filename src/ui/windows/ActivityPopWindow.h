#pragma once
#include "ui/windows/PopUpControler.h"

#include <any>

// Base of the windows that a running event has for itself. They outlive it by no more than their way out.
// Whoever opens one says what it is about, and it fills itself in Show.
class ActivityPopWindow : public PopUpControler {
    COMPONENT(ActivityPopWindow, PopUpControler)
public:
    void Hide() override { Leave(/*isForGood=*/true); }
    void CloseWithEvent();

protected:
    void OpenAbout(std::any about, bool isWaiting); // for its turn, or at once above the queue of windows

    // Its first value if nobody has said so.
    template <class T>
    T About() const {
        const T* about = std::any_cast<T>(&_about);
        return about ? *about : T();
    }

private:
    std::any _about;
};
