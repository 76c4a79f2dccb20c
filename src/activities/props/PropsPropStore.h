#pragma once
#include "activities/props/PropsPopWindow.h"

class PropsPropStoreItem;
struct AfterPaySuccessEvent;

// The three props of an event. It is about whether the player has dice: who has none is told so, also how to
// get some, until he has bought any. Closing it leads on to where he was going.
class PropsPropStore : public PropsPopWindow {
    COMPONENT(PropsPropStore, PropsPopWindow)
public:
    void Show() override;
    void KeepPlaying(); // in machines, which bring dice: all windows of the event close

private:
    // Any purchase may change the offers, which depend on what the player has paid so far.
    void OnPaySuccess(const AfterPaySuccessEvent&) { UpdateView(); }
    void UpdateView();

    engine::Ref<engine::Node> _propStoreNormal, _propStoreNoDice;
    std::vector<engine::Ref<engine::Node>> _finalDayGobs; // shown on the last day
    std::vector<engine::Ref<PropsPropStoreItem>> _items;
};
