#pragma once
#include "framework/Singleton.h"

// Reports again and again how much the player pays, and whether he has spun today.
class PayUserMonitor : public Singleton<PayUserMonitor> {
    COMPONENT(PayUserMonitor, Singleton<PayUserMonitor>)
public:
    void Init();

private:
    static engine::Step SendSpinState(); // never ends
};
