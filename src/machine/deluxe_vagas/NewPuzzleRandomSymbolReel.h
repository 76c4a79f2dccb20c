#pragma once
#include "engine/animation/Curve.h"
#include "engine/core/Component.h"
#include "engine/core/Step.h"

#include <memory>
#include <vector>

class CoreSpinResult;
class NewPuzzleRandomSymbol;
struct CoreSymbol;

// A cell of M81's grid: a reel with a single row. What passes through it is drawn at random; it comes to rest
// on the symbol that a result has in its place.
class NewPuzzleRandomSymbolReel : public engine::Component {
    COMPONENT(NewPuzzleRandomSymbolReel, engine::Component)
public:
    void Init(int cell);
    void ResetReel(const CoreSpinResult& result); // shows it at once

    void StartRoll(std::shared_ptr<const CoreSpinResult> result);
    void StopRoll() { _shouldStop = true; } // with the next symbol that comes in
    bool IsStop() const { return !_roll.IsRunning(); }

private:
    const CoreSymbol& GetResultSymbol(const CoreSpinResult& result) const;
    engine::Step Roll();
    void AddDistance(float distance);
    void InsertSymbol();
    void PlaceSymbols();
    void ChangeBlurEffect(bool isBlurred);
    bool HasTargetAbove() const;

    std::vector<engine::Ref<NewPuzzleRandomSymbol>> _symbols; // from the top; the third one rests in the cell
    float _symbolInterval = 208;                              // from one to the next
    float _rollSpeed = 2000;                                  // a second
    float _speedUpTimes = 0.25f;                              // seconds
    engine::Curve _rollCurve = engine::Ease::InQuad;          // of the speed, meanwhile
    engine::Curve _stopCurve = engine::Ease::OutBack; // of the last way, from the place above the cell

    int _index = 0;
    std::shared_ptr<const CoreSpinResult> _spinResult;
    const NewPuzzleRandomSymbol* _stopTargetSymbol = nullptr; // once it has come in
    bool _shouldStop = false;
    float _shift = 0; // of all symbols against their places of rest, downwards
    engine::StepHandle _roll;
};
