#include "activities/DoubleSpecialWinActivityController.h"

#include "machine/GameData.h"
#include "machine/PuzzleUtility.h"
#include "userdata/BuffStates.h"
#include "userdata/CreditsManager.h"
#include "userdata/UserBasicData.h"

// Saved with the round.
void DoubleSpecialWinActivityController::TryUseBuff(const GameData& data) {
    UserBasicData& records = UserBasicData::Instance();
    auto buff = records.GetDoubleSpecialWinBuff();
    if (!PuzzleUtility::IsSpecialWin(data.WinType()) || !buff || !buff->Valid)
        return;
    buff->Valid = false;
    records.SetDoubleSpecialWinBuff(buff);
    CreditsManager::Instance().AddCredits(data.WinAmount(), CreditsChangeSource::Win, /*save=*/false);
    CanShowEffect = true;
}
