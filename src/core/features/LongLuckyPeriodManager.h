#pragma once
#include "framework/SimpleSingleton.h"

struct CreditsChangeEvent;

// Luck lasts longer for those who have paid: when most of what a purchase has brought is gone, and the
// credits have not grown much by it, the player gets more, and a second time when nearly all is gone.
class LongLuckyPeriodManager : public SimpleSingleton<LongLuckyPeriodManager> {
public:
    void Init(); // after all others that follow the player's credits

private:
    void CheckLongLuckyPeriod(const CreditsChangeEvent& event);
};
