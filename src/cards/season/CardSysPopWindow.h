#pragma once
#include "cards/season/CardSysWindowInfo.h"
#include "ui/windows/ActivityPopWindow.h"

class CardSeasonActivity;

// Base of the season's windows. The controller makes them and hands over the season.
//
//   class CardsAlbumView : public CardSysPopWindow { ... };
//   controller.TryPopWindow(CardSysWindowType::CardsAlbum, /*force=*/true, groupId);
class CardSysPopWindow : public ActivityPopWindow {
    COMPONENT(CardSysPopWindow, ActivityPopWindow)
public:
    void Open(CardSeasonActivity& context, CardSysWindowInfo windowInfo);
    void Open() override;  // from its template alone, as testers do: with the open season, about nothing
    void Close() override; // then the next one has its turn

    CardSysWindowType WindowType() const { return _windowInfo.type; }
    bool IsForced() const { return _windowInfo.force; }

protected:
    engine::Ref<CardSeasonActivity> _context; // there in Show and as long as the window is open
    CardSysWindowInfo _windowInfo;
};
