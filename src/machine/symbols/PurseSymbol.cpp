/*
 * Writes a multiple of the current bet on a purse, and writes it again at each bet change event.
 * Init must come before anything else: it sets the writer that ShowAmount calls, and only then
 * adds the listener.
 */
#include "machine/symbols/PurseSymbol.h"

#include "engine/core/Node.h"
#include "engine/view/Text.h"
#include "events/MachineEvents.h"
#include "framework/TovrelEventManager.h"
#include "machine/GameData.h"
#include "machine/MachineController.h"

COMPONENT_TYPE(PurseSymbol, FIELD(_winAmount))

void PurseSymbol::Init(int multiplier, Writer write) {
    _multiplier = multiplier;
    _write = write;
    GetNode().SetActive(true);
    TovrelEventManager::instance().AddListener(this, &PurseSymbol::OnNumberChange);
    ShowAmount();
}

// Not only the player's buttons change the bet: some rounds have one of their own.
void PurseSymbol::OnNumberChange(const NumberChangeEvent& event) {
    if (event.EventType == NumberChangeEventType::Type_BetAmount)
        ShowAmount();
}

void PurseSymbol::ShowAmount() {
    const std::uint64_t bet = MachineController::Instance().GameData().BetAmount();
    // A bet of 200 with multiplier 5 hands 1000 to the writer.
    _winAmount->text = _write(bet * _multiplier);
}
