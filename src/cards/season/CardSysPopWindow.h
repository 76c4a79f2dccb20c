#pragma once
#include "cards/season/CardSysWindowInfo.h"
#include "ui/windows/PopUpControler.h"

class CardSeasonActivity;

// Base of the season's windows. The controller makes them and hands over the season, which they outlive by no
// more than their way out. A window fills itself in Show.
//
//   class CardsAlbumView : public CardSysPopWindow { ... };
//   controller.TryPopWindow(CardSysWindowType::CardsAlbum, /*force=*/true, groupId);
class CardSysPopWindow : public PopUpControler {
    COMPONENT(CardSysPopWindow, PopUpControler)
public:
    void Open(CardSeasonActivity& context, CardSysWindowInfo windowInfo);
    void Open() override;  // from its template alone, as testers do: with the open season, about nothing
    void Close() override; // then the next one has its turn
    void Hide() override { Leave(/*isForGood=*/true); }
    void CloseWithSeason();

    CardSysWindowType WindowType() const { return _windowInfo.type; }
    bool IsForced() const { return _windowInfo.force; }

protected:
    // What the window is about. Its first value if nobody has said so.
    template <class T>
    T About() const {
        const T* about = std::any_cast<T>(&_windowInfo.about);
        return about ? *about : T();
    }

    engine::Ref<CardSeasonActivity> _context; // there in Show and as long as the window is open
    CardSysWindowInfo _windowInfo;
};
