#pragma once
#include "engine/core/Component.h"

#include <string>
#include <vector>

// A badge on a package of the store: what an event does for whoever buys it.
class StoreExtraBuff : public engine::Component {
    COMPONENT(StoreExtraBuff, engine::Component)
public:
    virtual void Init(const std::vector<std::string>& texts) { _parms = texts; }
    virtual bool IsOnOffer() const { return true; } // on this visit to the store

protected:
    std::vector<std::string> _parms; // as the event's table has them; what each means is up to the badge
};
