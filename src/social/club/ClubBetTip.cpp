/*
 * Shows one of two blocks on a spin, depending on whether the bet counts for the club, and closes
 * it after a while. The club manager keeps which of the two has been shown.
 */
#include "social/club/ClubBetTip.h"

#include "engine/core/Node.h"
#include "engine/view/Text.h"
#include "machine/GameData.h"
#include "machine/MachineController.h"
#include "social/rules/ClubManager.h"
#include "utility/StringUtility.h"

COMPONENT_TYPE(
    ClubBetTip, FIELD(_canCumulative), FIELD(_canotCumulative), FIELD(CumulativeBet), FIELD(CumulativeBet1))

bool ClubBetTip::ShowBetTip(ShowTipsType occasion) {
    if (occasion != ShowTipsType::Spin || !ClubManager::IsRightTime())
        return false;
    ClubManager& club = ClubManager::Instance();
    std::uint64_t minimum = 0;
    const bool counts = club.CanCumulative(MachineController::Instance().GameData().BetAmount(), minimum);
    // Tests and marks in one step. Enough and too small have separate marks, so a tip about one
    // doesn't use up the other.
    if (std::exchange(counts ? club.ShowedEnoughBetTip : club.ShowedUnEnoughBetTip, true))
        return false;
    CumulativeBet->text = CumulativeBet1->text = "MIN BET: " + StringUtility::FormatNumberWithKM(minimum);
    _canCumulative->SetActive(counts);
    _canotCumulative->SetActive(!counts);
    _isShowTip = true;
    _stay = Start(Stay());
    return true;
}

engine::Step ClubBetTip::Stay() {
    co_await engine::Seconds(_stayTime);
    CloseBetTip();
}

void ClubBetTip::CloseBetTip() {
    _isShowTip = false;
    // Stops the wait as well, so that after an early close an old timer can't close a later tip.
    _stay.Stop();
    _canCumulative->SetActive(false);
    _canotCumulative->SetActive(false);
}
