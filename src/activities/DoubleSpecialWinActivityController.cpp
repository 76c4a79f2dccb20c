/*
 * Spends a stored one-time buff to add the same win to the credits again.
 */
#include "activities/DoubleSpecialWinActivityController.h"

#include "userdata/BuffStates.h"
#include "userdata/CreditsManager.h"
#include "userdata/UserBasicData.h"

// Saved with the round.
void DoubleSpecialWinActivityController::TryUseBuff(std::uint64_t win) {
    UserBasicData& records = UserBasicData::Instance();
    auto buff = records.GetDoubleSpecialWinBuff();
    if (!buff || !buff->Valid)
        return;
    // Stored as spent before the credits are added, so the next call stops at the check above.
    buff->Valid = false;
    records.SetDoubleSpecialWinBuff(buff);
    CreditsManager::Instance().AddCredits(win, CreditsChangeSource::Win, /*save=*/false);
    CanShowEffect = true;
}
