/*
 * Turns through a list of nodes without end, one visible at a time, in a step started by OnStart.
 */
#include "machine/skins/DemonHunterAds.h"

#include "engine/core/Node.h"

using namespace engine;

COMPONENT_TYPE(DemonHunterAds, FIELD(_ruleNodes), FIELD(_intervalTime))

void DemonHunterAds::OnStart() {
    Start(TurnPages());
}

Step DemonHunterAds::TurnPages() {
    // With three pages, shown runs 0, 1, 2 and then 0 again.
    for (std::size_t shown = 0;; shown = (shown + 1) % _ruleNodes.size()) {
        for (std::size_t page = 0; page < _ruleNodes.size(); ++page)
            _ruleNodes[page]->SetActive(page == shown);
        co_await Seconds(_intervalTime);
    }
}
