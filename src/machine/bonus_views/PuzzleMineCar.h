#pragma once
#include "machine/bonus_views/BonusView.h"

#include <vector>

namespace engine {
class Animator;
class Text;
} // namespace engine

class MineCarExtraPuzzleReel;
class NumberTickHandler;
class PrizeEffects;
class ScreenShake;
struct MineCar;
struct MineCarRoundResult;

// TNT on the reels blows up the cars of the queue above them. One car carries free spins, in which that goes
// on. Before some of the spins that bring TNT the mine trembles.
class PuzzleMineCar : public BonusView {
    COMPONENT(PuzzleMineCar, BonusView)
public:
    void Init(PuzzleMachine& machine) override;
    engine::Step
    Play(CoreSmallGameBase* core, std::uint64_t bet, engine::Ref<PuzzleMachine> machine) override;

    void QuitMineCarFreeSpin() { _isClosed = true; } // the player has read the sum

private:
    void TryPlayDynamic();
    engine::Step PlayDynamic();

    engine::Step BlowUp(const std::vector<MineCar>* cars);
    engine::Step BlowUpCar(const MineCar* car, std::vector<int> rows); // in which its reel has TNT
    engine::Step CollectPrizes(const std::vector<MineCar>* cars);
    engine::Step EnterFreeSpins(int count);
    engine::Step PlayFreeSpin(const MineCarRoundResult* round);
    engine::Step ShowWin();
    engine::Step LeaveFreeSpins();

    engine::Ref<engine::Animator> _dynamicNodeAnim; // the mine trembles
    std::vector<engine::Ref<engine::Node>> _prizes; // of the cars, by reel
    engine::Ref<PrizeEffects> _prizeEffects;
    engine::Ref<ScreenShake> _shake;
    engine::Ref<engine::Animator> _freeSpinStart;
    engine::Ref<engine::Text> _freeSpinCount;   // in that announcement
    engine::Ref<engine::Node> _freeSpinSpining; // a sign
    engine::Ref<engine::Text> _freeSpinSpiningLastTimes;
    engine::Ref<engine::Animator> _freeSpinPost; // the sum
    engine::Ref<NumberTickHandler> _freeSpinWin;

    engine::Ref<PuzzleMachine> _machine;
    engine::Ref<MineCarExtraPuzzleReel> _extraReel;
    bool _isClosed = false;
};
