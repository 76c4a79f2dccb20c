#pragma once
#include "machine/bonus_views/BonusView.h"
#include "tables/AudioType.h"

#include <memory>
#include <vector>

namespace engine {
class Animator;
class ParticleSystem;
class Text;
} // namespace engine

class CoreDeluxeVagas;
class CoreSpinResult;
class FreeSpinController;
class M81MachineDirector;
class PuzzleTapBoxPlayBoard;
struct DeluxeVagasRoundResult;

// M81's bonus game: free spins on the machine's own reels, and respins on a grid in their place. The view
// pays each of them once it has been seen. The machine's result stays the one that its reels show.
class PuzzleDeluxeVagas : public BonusView {
    COMPONENT(PuzzleDeluxeVagas, BonusView)
public:
    void Init(PuzzleMachine& machine) override;
    engine::Step
    Play(CoreSmallGameBase* core, std::uint64_t bet, engine::Ref<PuzzleMachine> machine) override;

private:
    const DeluxeVagasRoundResult* Round() const; // null after the last one
    bool IsRespin() const;                       // the current round

    engine::Step PlayRespins(); // a whole series
    engine::Step StartRespins();
    engine::Step Respin(const DeluxeVagasRoundResult* round);
    engine::Step Lock(std::shared_ptr<const CoreSpinResult> result, AudioType sound);
    void ShowLastTimes(int left);
    engine::Step Settle(const DeluxeVagasRoundResult* last);
    void OnPost(engine::Node& decorator);

    engine::Step StartFreeSpins(int count);
    engine::Step FreeSpin(const DeluxeVagasRoundResult* round);
    engine::Step ShowFreeSpinWin(std::shared_ptr<CoreSpinResult> result);
    engine::Step ShowFreeSpinResult();

    engine::Ref<M81MachineDirector> _grid;
    engine::Ref<engine::Animator> _respinBehaviour; // the way into respins; has a trigger "Settle"
    engine::Ref<PuzzleTapBoxPlayBoard> _playBoard;  // the respins that are left; in the end their sum
    engine::Ref<engine::ParticleSystem> _spinTimesEffect;
    engine::Ref<engine::Text> _heldCount;
    engine::Ref<FreeSpinController> _freeSpins;
    engine::Ref<engine::Node> _freeSpinSign;
    engine::Ref<engine::Text> _freeSpinPostTimes;

    const CoreDeluxeVagas* _game = nullptr;
    engine::Ref<PuzzleMachine> _machine;
    int _resultIndex = 0;             // of the current round
    int _lastTimes = 0;               // respins that the player sees
    std::vector<std::uint64_t> _wins; // that the held symbols have still to pay, the next one last
    std::uint64_t _paid = 0;          // by those before
};
