/*
 * Draws a queue of cars in which entry 0 of _areaSymbolList is the car that has just passed and
 * entry 1 + reel stands above that reel. A move changes the queue first, then sets _shift so that
 * the cars start away from their places, and slides it back to 0. ShowCars asks CoreMineCar which
 * car belongs above each reel and exchanges those that differ; FindCar supplies the replacements
 * and makes them on demand.
 */
#include "machine/bonus_views/MineCarExtraPuzzleReel.h"

#include "core/features/CoreMineCar.h"
#include "core/spin/CoreMachine.h"
#include "engine/core/Node.h"
#include "machine/PuzzleMachine.h"
#include "machine/symbols/MineCarErtraReelPuzzleSymbol.h"
#include "ui/audio/AudioManager.h"
#include "utility/ListUtility.h"

using namespace engine;

COMPONENT_TYPE(MineCarExtraPuzzleReel)

namespace {

constexpr const char* kCar = "Game/M91/ExtraSymbol";
constexpr float kMove = 0.8f, kLeave = 0.5f, kArrive = 0.9f; // seconds

MachineController& Controller() {
    return MachineController::Instance();
}

MineCarErtraReelPuzzleSymbol& AsCar(PuzzleSymbolBase* symbol) {
    return static_cast<MineCarErtraReelPuzzleSymbol&>(*symbol);
}

} // namespace

void MineCarExtraPuzzleReel::Init(PuzzleMachine& machine, const SingleReel& reel) {
    _machine = &machine;
    PuzzleReel::Init(machine, reel);
    Controller().StartSpinEventHandler.Add(this, &MineCarExtraPuzzleReel::MoveSlowAround);
}

void MineCarExtraPuzzleReel::MoveSlowAround() {
    AudioManager::PlayOwnSound(AudioType::M91_MineCarMove);
    // The car for stop 0 only fills the gap; ShowCars exchanges it if another is due.
    ReplaceAreaSymbol(FindCar(0), SpinDirection::Down);
    // In free spins the look-ahead grows by one with each spin, 1, 2, 3 and so on. Otherwise it
    // stays at one move.
    ShowCars(_isInFreeSpin ? ++_freeSpins : 1);
    for (PuzzleSymbolBase* car : _areaSymbolList) {
        AsCar(car).HideEffect();
        AsCar(car).PlayMoveEffect();
    }
    // Each car is now one entry further on, so one row distance puts it back where it was seen.
    // Adding, not assigning, keeps what is left of a slide that was cut short.
    _shift += _rowDistance;
    PlaceSymbols();
    _move.Stop();
    _move = Start(Slide(0, kMove, Ease::OutBack));
}

Step MineCarExtraPuzzleReel::MoveWhenSmallEnterOrExitFreeSpin(bool isEntering) {
    const float way = _rowDistance * static_cast<float>(_areaSymbolList.size());
    AudioManager::PlayOwnSound(AudioType::M91_MineCarMove);
    _move.Stop();
    co_await Slide(-way, kLeave, Ease::InQuad);
    // Changed while the cars are away, and before ShowCars, which reads the flag to choose the
    // cars.
    _isInFreeSpin = isEntering;
    _freeSpins = 0;
    ShowCars(0);
    for (PuzzleSymbolBase* car : _areaSymbolList)
        AsCar(car).HideEffect();
    _shift = way;
    co_await Slide(0, kArrive, Ease::OutBack);
}

MineCarErtraReelPuzzleSymbol& MineCarExtraPuzzleReel::GetCar(int reel) const {
    return AsCar(_areaSymbolList[1 + reel]);
}

int MineCarExtraPuzzleReel::AreaSymbolCount() const {
    return 1 + static_cast<int>(_machine->ReelList().size());
}

void MineCarExtraPuzzleReel::InitActiveSymbolList() {
    const auto place = [this](int reel) {
        return _machine->ReelList()[reel]->GetRowPosition(0, *_symbolParent).x;
    };
    _rowDistance = place(1) - place(0);
    // FindCar skips cars that are already queued, so each pass brings a different one, even for
    // the same stop.
    while (std::ssize(_areaSymbolList) < AreaSymbolCount())
        AddAreaSymbol(FindCar(0), SpinDirection::Down);
    ShowCars(0);
}

void MineCarExtraPuzzleReel::PlaceSymbols() {
    const float first = _machine->ReelList().front()->GetRowPosition(0, *_symbolParent).x;
    // Counting starts at -1 for the car that has passed. With the first reel at 100 and a distance
    // of 200, the cars stand at -100, 100, 300 and so on.
    for (int place = -1; PuzzleSymbolBase * car : _areaSymbolList)
        AsCar(car).RollTo(first + static_cast<float>(place++) * _rowDistance + _shift);
}

// Another luck can have changed any of them.
void MineCarExtraPuzzleReel::ShowCars(int moves) {
    for (int reel = 0; reel < std::ssize(_machine->ReelList()); ++reel) {
        const int stop = CoreMineCar::GetCar(*Controller().CoreMachine(), reel, moves, _isInFreeSpin);
        PuzzleSymbolBase*& car = _areaSymbolList[1 + reel];
        if (car->Symbol().SymbolIndex() == stop)
            continue;
        car->GetNode().SetActive(false);
        car = _allSymbolList[FindCar(stop)];
        car->GetNode().SetActive(true);
    }
}

int MineCarExtraPuzzleReel::FindCar(int stop) {
    const auto car = std::ranges::find_if(_allSymbolList, [&](const PuzzleSymbolBase* candidate) {
        return candidate->Symbol().SymbolIndex() == stop &&
            !ListUtility::Contains(_areaSymbolList, candidate);
    });
    // Taken before InitSingleSymbol adds to the list, which can invalidate the iterator. If
    // nothing was found it equals the old size, which is where the new car goes.
    const auto index = static_cast<int>(car - _allSymbolList.begin());
    if (car == _allSymbolList.end())
        InitSingleSymbol(stop, kCar);
    return index;
}
