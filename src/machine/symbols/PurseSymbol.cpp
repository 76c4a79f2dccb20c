#include "machine/symbols/PurseSymbol.h"

#include "engine/core/Node.h"
#include "engine/view/Text.h"
#include "machine/GameData.h"
#include "machine/MachineController.h"
#include "utility/StringUtility.h"

COMPONENT_TYPE(PurseSymbol, FIELD(_winAmount))

void PurseSymbol::Init(int multiplier) {
    _multiplier = multiplier;
    GetNode().SetActive(true);
    MachineController::Instance().ChangeBetAmountHandle.Add(this, &PurseSymbol::OnBetChange);
    OnBetChange();
}

void PurseSymbol::OnBetChange() {
    const std::uint64_t bet = MachineController::Instance().GameData().BetAmount();
    _winAmount->text = StringUtility::FormatNumberWithKM(bet * _multiplier);
}
