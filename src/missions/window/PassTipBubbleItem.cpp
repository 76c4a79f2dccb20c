/*
 * Play shows the node and restarts the countdown; OnFrame takes the clock's delta from it and
 * hides the node once it drops below zero.
 */
#include "missions/window/PassTipBubbleItem.h"

#include "engine/core/Node.h"
#include "engine/core/World.h"

COMPONENT_TYPE(PassTipBubbleItem, FIELD(duration))

void PassTipBubbleItem::Play() {
    GetNode().SetActive(true);
    _time = duration;
}

void PassTipBubbleItem::OnFrame() {
    if ((_time -= engine::World::Current().clock.Delta()) < 0)
        GetNode().SetActive(false);
}
