#pragma once
#include "core/features/CoreDemonHunter.h"
#include "engine/core/Geometry.h"
#include "machine/bonus_views/BonusView.h"

namespace engine {
class Animator;
class Text;
} // namespace engine

class DemonHunterCage;
class NumberTickHandler;
class ObjectCurveMovement;
class PuzzleDemonHunterExtraReel;

// The hunt for monsters. A wild in a winning line aims at the tower beside the reels, whose own reel then
// brings a prize, or a monster that goes into the cage. Free spins are played on the machine's reels, and
// each wild that wins in them starts a hunt, too. Every win is paid when it has been shown.
class PuzzleDemonHunter : public BonusView {
    COMPONENT(PuzzleDemonHunter, BonusView)
public:
    void Init(PuzzleMachine& machine) override;
    engine::Step
    Play(CoreSmallGameBase* core, std::uint64_t bet, engine::Ref<PuzzleMachine> machine) override;

private:
    engine::Step PlayFreeSpins();
    engine::Step StateInFreeSpin(); // the way into them
    engine::Step Spin(const DemonHunterRoundResult* round);
    engine::Step AddFreeSpins(const DemonHunterRoundResult* round);
    engine::Step ShowWin(const DemonHunterRoundResult* round);
    engine::Step CelebrateBonus();
    engine::Step SettleFreeSpinWinNumber();

    engine::Step PlayExtraReel(const CoreDemonHunter::Rounds* series);
    engine::Step StartExtraReelRound(const DemonHunterRoundResult* round);
    engine::Step Aim();
    engine::Step Shoot(engine::Vec2 from, engine::Vec2 to); // places in the world

    void ShowLastTimes(int count);
    void Pay(const CoreSpinResult& result);

    engine::Ref<engine::Animator> FreeSpinStartObject; // the way into the free spins
    engine::Ref<engine::Text> FreeSpinStartTimes;
    engine::Ref<engine::Node> FreeSpinSpiningObject; // tells how many are left
    engine::Ref<engine::Text> FreeSpinSpiningLastTimes;
    engine::Ref<engine::Animator> FreeSpinSpingAnim;
    engine::Ref<engine::Animator> FreeSpinAddStep; // a badge with new ones
    engine::Ref<engine::Text> AddstepNumber;
    engine::Ref<ObjectCurveMovement> _customMove;   // of the badge, to their number
    engine::Ref<engine::Animator> FreeSpinPostAnim; // the sum
    engine::Ref<NumberTickHandler> FreeSpinWinTickHandler;

    engine::Ref<engine::Animator> ExtraReelExtraSpin; // announces another turn of the tower
    engine::Ref<DemonHunterCage> _cage;
    engine::Ref<engine::Node> _bolt;
    engine::Ref<PuzzleDemonHunterExtraReel> _extraReel; // stands behind the reels, also between games

    engine::Ref<PuzzleMachine> _machine;
    const CoreDemonHunter* _coreDemonHunter = nullptr;
    std::uint64_t _winAmount = 0; // that the game has paid so far
};
