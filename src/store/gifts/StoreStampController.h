#pragma once
#include "engine/core/Step.h"
#include "framework/SimpleSingleton.h"

#include <deque>

class StampBookView;
class StampPopWindow;

// Shows the seal of each new stamp, one after the other, once the window has gone in which the player has
// earned it: the one with his stamp book.
class StoreStampController : public SimpleSingleton<StoreStampController> {
public:
    void Init();

    struct Book {
        int stampCount;
        std::uint64_t reward; // of a full one, by the stamps so far
    };
    Book GetBook() const;               // without the stamps that wait for their seals
    void Watch(StampBookView& book);    // it is on screen
    void LetSealsCome() { _book = {}; } // over the window that is open still, since it has shown all

private:
    void OnNewStamp(int count, std::uint64_t reward);
    engine::Step ShowSeals();

    std::deque<Book> _newStamps; // the book with each of them
    engine::Ref<StampBookView> _book;
    engine::Ref<StampPopWindow> _window;
    engine::StepHost _steps;
};
