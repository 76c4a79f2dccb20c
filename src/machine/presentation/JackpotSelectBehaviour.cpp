/*
 * Shows the present bet and the jackpot's minimum bet as two choices. Each choice ends in Apply,
 * which sets the bet and closes the popup.
 */
#include "machine/presentation/JackpotSelectBehaviour.h"

#include "core/spin/BasicConfig.h"
#include "engine/view/Text.h"
#include "machine/GameData.h"
#include "machine/MachineController.h"
#include "ui/widgets/JackpotScore.h"
#include "utility/MathUtility.h"
#include "utility/StringUtility.h"

COMPONENT_TYPE(
    JackpotSelectBehaviour,
    FIELD(_jackpotScore),
    FIELD(_defaultBetText),
    FIELD(_jackpotMinBetText),
    OPERATION(ApplyDefaultBet),
    OPERATION(ApplyJackpotMinBet))

namespace {

MachineController& Machine() {
    return MachineController::Instance();
}

std::string BetText(std::uint64_t bet) {
    return "BET " + StringUtility::ConvertDigitalULongToString(bet);
}

} // namespace

void JackpotSelectBehaviour::Show() {
    PopUpControler::Show();
    // Going back counts as keeping the present bet, so this way out also runs through Apply.
    SetBackAction([this] { ApplyDefaultBet(); });
    _jackpotScore->Show(Machine().Name());
    _defaultBetText->text = BetText(Machine().GameData().BetAmount());
    _jackpotMinBetText->text = BetText(Machine().BasicConfig().JackpotMinBet);
}

void JackpotSelectBehaviour::ApplyDefaultBet() {
    Apply(Machine().GameData().BetAmount());
}

void JackpotSelectBehaviour::ApplyJackpotMinBet() {
    Apply(Machine().BasicConfig().JackpotMinBet);
}

void JackpotSelectBehaviour::Apply(std::uint64_t bet) {
    // SetBet takes a place in the list of bets, not an amount, so the amount is looked up first.
    Machine().SetBet(MathUtility::GetLocateIndex(Machine().GameData().BetOptions(), bet));
    Close();
}
