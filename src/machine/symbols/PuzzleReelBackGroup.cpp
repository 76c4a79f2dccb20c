/*
 * Switches each light on if its index is among the event's groups, else off, so an event replaces
 * the selection before it. OnCreate applies a default event once before it listens.
 */
#include "machine/symbols/PuzzleReelBackGroup.h"

#include "engine/core/Node.h"
#include "events/MachineEvents.h"
#include "framework/TovrelEventManager.h"
#include "utility/ListUtility.h"

COMPONENT_TYPE(PuzzleReelBackGroup, FIELD(_bgObjects))

void PuzzleReelBackGroup::OnCreate() {
    OnReelBackGroupListener({});
    TovrelEventManager::instance().AddListener(this, &PuzzleReelBackGroup::OnReelBackGroupListener);
}

void PuzzleReelBackGroup::OnReelBackGroupListener(const ReelBackGroupEffectEvent& event) {
    for (int group = 0; const auto& light : _bgObjects)
        light->SetActive(ListUtility::Contains(event.GroupIndexs, group++));
}
