#pragma once
#include "core/features/CoreSmallGameBase.h"
#include "framework/SimpleSingleton.h"

#include <memory>
#include <vector>

// Which bonus games a spin has started, one after the other. The machine scene asks for the next one until
// none is left, before the win is paid and again after it.
class CoreSmallGameController : public SimpleSingleton<CoreSmallGameController> {
public:
    void EnterMachine(CoreMachine& machine);
    void EndRound(); // with every spin, once it is drawn
    void ResetInterator() { _smallGameInterator = 0; }

    // The next game that the spin has started, with its rounds calculated; null after the last one. Each is
    // played once in a spin.
    CoreSmallGameBase* TryNextSmallGameStage(CoreMachine& machine);
    bool IsPlaying() const { return _isPlaying; }                           // one of them
    CoreSmallGameBase* PlayedSmallGame() const { return _playedSmallGame; } // the last one of this spin

    void CheckSwitchSmallGameState(CoreMachine& machine, SmallGameMomentType moment);

    // Plays a whole game without a screen, for simulations. What it pays is left to the caller, and the
    // machine shows the same result as before. Only a game that follows it, and the question whether its
    // state ends, go by what its last spin has left on the reels.
    std::optional<MachineTestIndieGameResult> PlayOut(CoreMachine& machine, CoreSmallGameBase& core);

private:
    void GenCoreSmallGameDic(const BasicConfig& basic);

    std::vector<std::unique_ptr<CoreSmallGameBase>> _coreSmallGameDic; // in the order of play
    std::size_t _smallGameInterator = 0;                               // the next one to ask
    std::vector<SmallGameState> _playedSmallGameList;                  // of this spin
    std::shared_ptr<CoreSpinResult> _resultOfGame;                     // of the last of them
    CoreSmallGameBase* _playedSmallGame = nullptr;
    bool _isPlaying = false;
};
