#pragma once
#include "engine/core/Node.h"
#include "framework/UIUtility.h"

#include <string>
#include <vector>

// An item view that can show nothing.
template <class T>
concept IClearableItem = requires(T& item) {
    item.Clear();
};

// Keeps a row of equal items as long as is wanted. Its owner has two lists: of the items in use, and of those
// that wait, below a parent that should be hidden. The last one goes first, and comes back first.
namespace TemplateHelper {

template <IClearableItem T>
using Items = std::vector<engine::Ref<T>>;

// Null if the template has no such item; the list then stays as it is.
template <class T>
T* FetchNewTemplateItem(
    engine::Node* targetParent, Items<T>& used, Items<T>& recycled, const std::string& assetPath) {
    T* item = nullptr;
    if (!recycled.empty()) {
        item = recycled.back();
        recycled.pop_back();
        item->GetNode().SetParent(targetParent);
    } else if (const engine::Node* view = UIUtility::CreateObj(assetPath, targetParent)) {
        item = view->Get<T>();
    }
    if (item)
        used.emplace_back(item);
    return item;
}

template <class T>
void RecycleTemplateItem(engine::Node* recycleParent, Items<T>& used, Items<T>& recycled) {
    if (used.empty())
        return;
    T* item = used.back();
    used.pop_back();
    item->Clear();
    item->GetNode().SetParent(recycleParent);
    recycled.emplace_back(item);
}

template <class T>
void RecycleAllTemplateItem(engine::Node* recycleParent, Items<T>& used, Items<T>& recycled) {
    for (std::size_t count = used.size(); count > 0; --count)
        RecycleTemplateItem(recycleParent, used, recycled);
}

template <class T>
void AdjustTemplateItemCount(
    int targetCount,
    engine::Node* recycleParent,
    engine::Node* targetParent,
    Items<T>& used,
    Items<T>& recycled,
    const std::string& assetPath) {
    const int missing = targetCount - static_cast<int>(used.size());
    for (int i = 0; i < missing; ++i)
        FetchNewTemplateItem(targetParent, used, recycled, assetPath);
    for (int i = 0; i > missing; --i)
        RecycleTemplateItem(recycleParent, used, recycled);
}

// Items that a view was made with.
template <class T>
void CollectFreeTemplateItem(
    const engine::Node& targetParent, engine::Node* recycleParent, Items<T>& recycled) {
    std::vector<T*> found;
    targetParent.GetAllBelow(found);
    for (T* item : found) {
        recycled.emplace_back(item);
        item->GetNode().SetParent(recycleParent);
    }
}

// Makes items ahead of need.
template <class T>
void CacheTemplateItem(
    engine::Node* recycleParent, Items<T>& recycled, const std::string& assetPath, int count) {
    Items<T> none; // so that each is a new one
    for (int i = 0; i < count; ++i)
        FetchNewTemplateItem(recycleParent, recycled, none, assetPath);
}

template <class T>
void ClearItems(const Items<T>& items) {
    for (const auto& item : items)
        item->Clear();
}

} // namespace TemplateHelper
