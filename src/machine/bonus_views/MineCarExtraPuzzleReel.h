#pragma once
#include "machine/reels/PuzzleReel.h"

class MineCarErtraReelPuzzleSymbol;

// The queue of mine cars: one above each reel, and the one that has just passed. It moves on when the reels
// start to turn, a moment before the rules do so, and shows which cars TNT would blow up then.
class MineCarExtraPuzzleReel : public PuzzleReel {
    COMPONENT(MineCarExtraPuzzleReel, PuzzleReel)
public:
    void Init(PuzzleMachine& machine, const SingleReel& reel) override;

    void MoveSlowAround(); // by one car
    // All make way for the cars of the free spins, or come back.
    engine::Step MoveWhenSmallEnterOrExitFreeSpin(bool isEntering);
    MineCarErtraReelPuzzleSymbol& GetCar(int reel) const; // above that one

private:
    int AreaSymbolCount() const override;
    void InitAllSymbolList() override {} // each car is made when it is first needed
    void InitActiveSymbolList() override;
    void PlaceSymbols() override;

    void ShowCars(int moves); // as they stand after so many more moves than the rules have made
    int FindCar(int stop);    // that is not in the queue

    PuzzleMachine* _machine = nullptr;
    bool _isInFreeSpin = false;
    int _freeSpins = 0; // that have moved it
    engine::StepHandle _move;
};
