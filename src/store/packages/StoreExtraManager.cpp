#include "store/packages/StoreExtraManager.h"

#include "engine/widgets/Layout.h"
#include "framework/TempParent.h"
#include "framework/UIUtility.h"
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
    Registe(ActivityBackgrounds, {background});
}

void StoreExtraManager::UnregisteActivityBackGround(Node* background) {
    Unregiste(ActivityBackgrounds, {background});
}

void StoreExtraManager::RegisteActivityExtraPanel(Node* panel) {
    UnregisteActivityExtraPanel();
    ActivityExtraPanel = panel;
    TempParent::Instance().StorageObject(panel);
}

void StoreExtraManager::UnregisteActivityExtraPanel() {
    if (ActivityExtraPanel)
        ActivityExtraPanel->Destroy();
    ActivityExtraPanel = nullptr;
}

Node* StoreExtraManager::GetStoreBackGroundInTurns() {
    const std::size_t count = ActivityBackgrounds.size();
    if (count == 0) {
        activityBackGroundIndex = 0;
        return nullptr;
    }
    const std::size_t index = std::min(activityBackGroundIndex, count - 1); // some may have gone
    activityBackGroundIndex = (index + 1) % count;
    return ActivityBackgrounds[index];
}

Node* StoreExtraManager::GetStoreExtraPanel() const {
    return DiscountManager::Instance().HasBookToUseDiscount() ? nullptr : ActivityExtraPanel.Get();
}

void StoreExtraManager::Show(const Views& views, Node* place) {
    if (!place)
        return;
    TakeBack(place);
    for (const auto& view : views) {
        if (!view)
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
