#pragma once
#include "machine/bonus_views/BonusPlaceView.h"
#include "machine/bonus_views/PuzzleLuckyBucksReel.h"

namespace engine {
class Animator;
} // namespace engine

class PrizeEffects;
class PuzzleTapBoxPlayBoard;
class PuzzleTapBoxResultBoard;
struct LuckyBucksResult;
struct LyckyBucksReelResult;

// Six reels of bills. Those that stop stay, and bring back all spins; in the end they multiply the bet.
class PuzzleLuckyBucksView : public BonusPlaceView {
    COMPONENT(PuzzleLuckyBucksView, BonusPlaceView)
public:
    void Init(PuzzleMachine& machine) override;
    engine::Step
    Play(CoreSmallGameBase* core, std::uint64_t bet, engine::Ref<PuzzleMachine> machine) override;

private:
    engine::Step LightUp();
    engine::Step Spin(const LuckyBucksResult* result, bool isLast);
    engine::Step Turn(int reel, LyckyBucksReelResult stop);
    engine::Step HoldBreath(int reel); // everything depends on it
    engine::Step DarkenOthers(int reel, float from, float to);
    int BillAt(const LyckyBucksReelResult& stop) const;
    std::ptrdiff_t CountTurning() const;
    void ShowSpinsNum(int left);

    std::vector<engine::Ref<PuzzleLuckyBucksReel>> _bucksReel;
    std::vector<engine::Ref<engine::Animator>> _lights; // of each reel
    std::vector<engine::Ref<engine::Node>> _spinsNum;   // a lamp for each spin that is left
    engine::Ref<engine::Animator> _spinsEffect;         // all of them are back
    engine::Ref<engine::Animator> _scenery;             // in its clip Idle the player has arrived
    engine::Ref<engine::Node> _surroundings;            // of the reels
    engine::Ref<PrizeEffects> _prizeEffects;
    engine::Ref<PuzzleTapBoxPlayBoard> _playBoard;
    engine::Ref<PuzzleTapBoxResultBoard> _resultBoard;

    const LuckyBucksConfig* _config = nullptr;
    std::vector<engine::StepHandle> _turns;
};
