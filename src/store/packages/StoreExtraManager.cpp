#include "store/packages/StoreExtraManager.h"

#include "engine/widgets/Layout.h"
#include "framework/TempParent.h"
#include "framework/UIUtility.h"
#include "store/packages/StoreExtraBuff.h"
#include "store/rules/DiscountManager.h"

using engine::Node;

void StoreExtraManager::Registe(Views& known, const Views& views) {
    for (const auto& view : views) {
        if (!view || std::ranges::find(known, view) != known.end())
            continue;
        known.push_back(view);
        TempParent::Instance().StorageObject(view);
    }
}

void StoreExtraManager::Unregiste(Views& known, const Views& views) {
    for (const auto& view : views) {
        if (view && std::erase(known, view) > 0)
            view->Destroy();
    }
}

void StoreExtraManager::RegisteActivityBackGround(Node* background) {
    Registe(_activityBackgrounds, {background});
}

void StoreExtraManager::UnregisteActivityBackGround(Node* background) {
    Unregiste(_activityBackgrounds, {background});
}

void StoreExtraManager::RegisteActivityExtraPanel(Node* panel) {
    UnregisteActivityExtraPanel();
    _activityExtraPanel = panel;
    TempParent::Instance().StorageObject(panel);
}

void StoreExtraManager::UnregisteActivityExtraPanel() {
    if (_activityExtraPanel)
        _activityExtraPanel->Destroy();
    _activityExtraPanel = nullptr;
}

Node* StoreExtraManager::GetStoreBackGroundInTurns() {
    const std::size_t count = _activityBackgrounds.size();
    if (count == 0) {
        _activityBackGroundIndex = 0;
        return nullptr;
    }
    const std::size_t index = std::min(_activityBackGroundIndex, count - 1); // some may have gone
    _activityBackGroundIndex = (index + 1) % count;
    return _activityBackgrounds[index];
}

Node* StoreExtraManager::GetStoreExtraPanel() const {
    return DiscountManager::Instance().HasBookToUseDiscount() ? nullptr : _activityExtraPanel.Get();
}

void StoreExtraManager::Show(const Views& views, Node* place) {
    if (!place)
        return;
    TakeBack(place);
    for (const auto& view : views) {
        if (!view)
            continue;
        if (const auto* badge = view->Get<StoreExtraBuff>(); badge && !badge->IsOnOffer())
            continue;
        view->SetParent(place);
        UIUtility::ResetUIObject(view);
    }
    if (auto* layout = place->Get<engine::Layout>())
        layout->Update(); // also if the same views are back
}

void StoreExtraManager::TakeBack(Node* place) {
    while (place && !place->Children().empty())
        TempParent::Instance().StorageObject(place->Children().front());
}
