#include "machine/deluxe_vagas/NewPuzzleRandomSymbolReel.h"

#include "core/features/M81Utility.h"
#include "core/spin/CoreSpinResult.h"
#include "core/spin/MachineConfig.h"
#include "engine/animation/Tween.h"
#include "engine/core/Node.h"
#include "engine/core/World.h"
#include "machine/MachineController.h"
#include "machine/deluxe_vagas/NewPuzzleRandomSymbol.h"
#include "machine/symbols/PuzzleSymbolBase.h"
#include "ui/audio/AudioManager.h"

#include <algorithm>

using namespace engine;

COMPONENT_TYPE(
    NewPuzzleRandomSymbolReel,
    FIELD(_symbols),
    FIELD(_symbolInterval),
    FIELD(_rollSpeed),
    FIELD(_speedUpTimes),
    FIELD(_rollCurve),
    FIELD(_stopCurve))

namespace {

constexpr int kMiddle = 2; // of the symbols

CoreSymbol RollPassingSymbol() {
    CoreSymbol symbol;
    symbol.Data = &PuzzleSymbolBase::RollPassingSymbol();
    return symbol;
}

} // namespace

void NewPuzzleRandomSymbolReel::Init(int cell) {
    _index = cell;
    const float scale = MachineController::Instance().BasicConfig().SymbolScaleFactor;
    for (const auto& symbol : _symbols) {
        symbol->GetNode().SetScale({scale, scale, 1});
        symbol->SwitchSymbol(RollPassingSymbol(), 0);
    }
    ChangeBlurEffect(false);
    PlaceSymbols();
}

const CoreSymbol& NewPuzzleRandomSymbolReel::GetResultSymbol(const CoreSpinResult& result) const {
    return result
        .ReelSymbolList[M81Utility::GetReelIndexByIndex(_index)][M81Utility::GetSymbolIndexByIndex(_index)];
}

void NewPuzzleRandomSymbolReel::ResetReel(const CoreSpinResult& result) {
    _symbols[kMiddle]->SwitchSymbol(GetResultSymbol(result), result.BetAmount);
    _shift = 0; // it may have been hidden while it rolled
    ChangeBlurEffect(false);
    PlaceSymbols();
}

void NewPuzzleRandomSymbolReel::StartRoll(std::shared_ptr<const CoreSpinResult> result) {
    _spinResult = std::move(result);
    _stopTargetSymbol = nullptr;
    _shouldStop = false;
    _roll = Start(Roll());
}

Step NewPuzzleRandomSymbolReel::Roll() {
    for (float time = 0; !HasTargetAbove();) {
        co_await NextFrame();
        const auto seconds = static_cast<float>(World::Current().clock.Delta());
        time += seconds;
        const bool isFast = time > _speedUpTimes;
        AddDistance((isFast ? 1 : _rollCurve.At(time / _speedUpTimes)) * _rollSpeed * seconds);
        ChangeBlurEffect(isFast);
    }
    ChangeBlurEffect(false);
    AudioManager::PlaySound(AudioType::StopReel);
    // For as long as a row takes at full speed.
    co_await Tween(_symbolInterval / _rollSpeed, _stopCurve, [this, from = _shift](float share) {
        _shift = from + (_symbolInterval - from) * share;
        PlaceSymbols();
    });
    InsertSymbol();
    _shift = 0;
    PlaceSymbols();
}

// Then only the last way is left.
bool NewPuzzleRandomSymbolReel::HasTargetAbove() const {
    return _stopTargetSymbol && _symbols[kMiddle - 1] == _stopTargetSymbol;
}

void NewPuzzleRandomSymbolReel::AddDistance(float distance) {
    _shift += distance;
    for (; _shift >= _symbolInterval && !HasTargetAbove(); _shift -= _symbolInterval)
        InsertSymbol();
    _shift = std::min(_shift, _symbolInterval); // a long frame doesn't go past the target
    PlaceSymbols();
}

// The lowest one comes in again at the top.
void NewPuzzleRandomSymbolReel::InsertSymbol() {
    std::ranges::rotate(_symbols, _symbols.end() - 1);
    const bool isTarget = _shouldStop && !_stopTargetSymbol;
    _symbols.front()->SwitchSymbol(
        isTarget ? GetResultSymbol(*_spinResult) : RollPassingSymbol(), _spinResult->BetAmount);
    if (isTarget)
        _stopTargetSymbol = _symbols.front();
}

void NewPuzzleRandomSymbolReel::PlaceSymbols() {
    for (int place = kMiddle; const auto& symbol : _symbols)
        symbol->GetNode().SetPosition({0, static_cast<float>(place--) * _symbolInterval - _shift, 0});
}

void NewPuzzleRandomSymbolReel::ChangeBlurEffect(bool isBlurred) {
    for (const auto& symbol : _symbols)
        symbol->ChangeBlurEffect(isBlurred);
}
