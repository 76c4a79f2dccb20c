/*
 * Gives a symbol one of two looks with a label, and plays the animations for locking and paying.
 * Init comes first, since it picks the look and resets the badge.
 */
#include "machine/deluxe_vagas/PuzzleDeluxeVagasDecorator.h"

#include "core/spin/CoreSymbol.h"
#include "engine/animation/Animator.h"
#include "engine/core/Node.h"
#include "machine/deluxe_vagas/BonusBetLabel.h"

using namespace engine;

COMPONENT_TYPE(PuzzleDeluxeVagasDecorator, FIELD(_animator), FIELD(_bonusBet), FIELD(_wild), FIELD(_label))

void PuzzleDeluxeVagasDecorator::Init(std::uint64_t bet, const CoreSymbol& symbol) {
    const bool isWild = symbol.Data->symbolType == SymbolType::Wild;
    _wild->SetActive(isWild);
    _bonusBet->SetActive(!isWild);
    _label->Show(symbol, bet);
    GetNode().SetActive(false); // from the beginning
    GetNode().SetActive(true);
}

Step PuzzleDeluxeVagasDecorator::PlayLock() {
    _animator->Play("Lock");
    // The step ends with this event, so the lock animation has to raise it. PlayPost has no such
    // wait.
    co_await _animator->NextEvent("OnAnimationEnd");
}

void PuzzleDeluxeVagasDecorator::PlayPost() {
    _animator->Play("Post");
}
