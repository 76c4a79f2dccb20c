/*
 * Passes presses on a mask to the marked buttons beneath the finger. OnPress collects the nodes
 * that were hit, clicks each marked one, and raises the closing event last. GetFirstItemByTag is a
 * separate lookup that finds a marked button by its tag.
 */
#include "ui/widgets/MaskForceClick.h"

#include "engine/core/Node.h"
#include "engine/core/World.h"
#include "engine/view/Button.h"
#include "engine/view/DrawOrder.h"

using namespace engine;

COMPONENT_TYPE(MaskClickLayerItem, FIELD(btn), FIELD(closeMaskAfterClick), FIELD(itemTag))
COMPONENT_TYPE(MaskForceClick)

MaskClickLayerItem* MaskClickLayerItem::GetFirstItemByTag(MaskClickLayerItemTag tag) {
    for (const Node* root : World::Current().Roots()) {
        std::vector<MaskClickLayerItem*> items;
        root->GetAllBelow(items);
        // Items that are not live are passed over, so a hidden one does not keep a later one from
        // being found.
        const auto found = std::ranges::find_if(
            items, [tag](const MaskClickLayerItem* item) { return item->IsLive() && item->itemTag == tag; });
        if (found != items.end())
            return *found;
    }
    return nullptr;
}

void MaskClickLayerItem::Click() {
    btn->Click();
}

void MaskForceClick::OnPress(Vec2 point) {
    bool shouldClose = false;
    std::vector<Ref<Node>> hits;
    for (Node* hit : HitTestAll(World::Current(), point))
        hits.emplace_back(hit);
    // All hits are gathered as references beforehand, so a node that an earlier click destroyed
    // tests as null here.
    for (const Ref<Node>& hit : hits) { // a click may take others away
        MaskClickLayerItem* item = hit ? hit->Get<MaskClickLayerItem>() : nullptr;
        if (!item)
            continue;
        // Asked before the click, which may destroy the item.
        shouldClose |= item->ClosesMask();
        item->Click();
    }
    if (shouldClose)
        shouldCloseEvent.Raise();
}
