/*
 * Checks on each frame whether the credits no longer pay for the present bet but still cover the
 * lowest one, and shows one of two nodes accordingly. While the offer stands, OnFrame renews
 * _betIndex, which Accept then sets.
 */
#include "machine/presentation/LowerBetOffer.h"

#include "engine/core/Node.h"
#include "engine/view/Text.h"
#include "machine/GameData.h"
#include "machine/MachineController.h"
#include "userdata/CreditsManager.h"
#include "utility/MathUtility.h"
#include "utility/StringUtility.h"

COMPONENT_TYPE(LowerBetOffer, FIELD(_offer), FIELD(_otherwise), FIELD(_text), OPERATION(Accept))

void LowerBetOffer::OnFrame() {
    const MachineController& machine = MachineController::Instance();
    const std::uint64_t credits = CreditsManager::Instance().Credits();
    // With 300 credits, a bet of 500 and a lowest bet of 100 there is an offer; with 50 credits
    // there is none.
    const bool isPossible = machine.CanChangeBet() && !machine.GameData().HasEnoughCredits() &&
        credits >= machine.GameData().MinBetAmount();
    _offer->SetActive(isPossible);
    _otherwise->SetActive(!isPossible);
    if (!isPossible)
        return;
    const std::vector<std::uint64_t>& bets = machine.GameData().BetOptions();
    _betIndex = MathUtility::GetLocateIndex(bets, credits);
    _text->text = "Or play on with a bet of " +
        StringUtility::ConvertDigitalULongToString(bets[static_cast<std::size_t>(_betIndex)]);
}

void LowerBetOffer::Accept() {
    MachineController::Instance().SetBet(_betIndex);
}
