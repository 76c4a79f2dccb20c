#pragma once
#include "engine/core/Step.h"
#include "framework/SimpleSingleton.h"

// Lets players write to us: in their mail program, or in the game's own form if none opens.
class FeedBackMail : public SimpleSingleton<FeedBackMail> {
public:
    FeedBackMail();
    void Write();

private:
    static bool WakeUpMobileEmail(); // false if we have no address
    static engine::Step OpenFormLater();
    void OnPause(bool isAway);

    engine::StepHost _steps;
};
