#pragma once
#include "engine/core/Step.h"
#include "framework/SimpleSingleton.h"

// Why a code brings nothing, as the server counts it.
enum class NoGiftType { NotExist, RunOut, AlreadyGot, Channel };

// Links with a code bring a gift: zelvoraslots://gift?type=gift&code=SPRING. It comes as a mail, and the
// mailbox opens.
class GiftHelper : public SimpleSingleton<GiftHelper> {
public:
    void Init(); // takes also the link that has opened the game

private:
    void SentURL(const std::string& url);
    engine::Step VerifyCode(std::string code);

    engine::StepHost _steps;
    double _nextTime = 0; // one code after the other
};
