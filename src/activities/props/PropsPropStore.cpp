#include "activities/props/PropsPropStore.h"

#include "activities/props/PropsActivityController.h"
#include "activities/props/PropsPropStoreItem.h"
#include "engine/core/Node.h"
#include "events/StoreEvents.h"
#include "framework/TovrelEventManager.h"

COMPONENT_TYPE(
    PropsPropStore,
    FIELD(_propStoreNormal),
    FIELD(_propStoreNoDice),
    FIELD(_finalDayGobs),
    FIELD(_items),
    OPERATION(KeepPlaying))

void PropsPropStore::Show() {
    UpdateView();
    TovrelEventManager::instance().AddListener(this, &PropsPropStore::OnPaySuccess);
    _context->onActivityUserDataChange.Add(this, &PropsPropStore::UpdateView); // the last day may begin
    SetBackAction([this] { TurnBack(); });
    PropsPopWindow::Show();
}

void PropsPropStore::UpdateView() {
    if (!_context) // the event has ended, and this window is on its way out
        return;
    const bool hasDice = About<bool>() || _context->UserData().DiceNum > 0;
    _propStoreNormal->SetActive(hasDice);
    _propStoreNoDice->SetActive(!hasDice);
    for (engine::Node* object : _finalDayGobs)
        object->SetActive(_context->IsLastDay());
    for (PropsPropStoreItem* item : _items)
        item->UpdateView(*_context);
}

void PropsPropStore::KeepPlaying() {
    _controller->CloseAllWindows();
}
