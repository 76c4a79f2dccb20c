#pragma once
#include "engine/core/Component.h"
#include "engine/core/Geometry.h"

#include <cstdint>
#include <map>
#include <vector>

namespace engine {
class Animator;
class Button;
} // namespace engine

class CornucopiaSignalCopper;
class NumberTickHandler;
class PrizeEffects;
class PuzzleTapBoxChar;
enum class CornucopiaJackpotWin;

// Coppers that lie over the reels. Each shows a jackpot when it is turned over, and the first one that was
// found three times is won. It was decided before: all others show up twice at most.
class CornucopiaTurnOverCopperController : public engine::Component {
    COMPONENT(CornucopiaTurnOverCopperController, engine::Component)
public:
    void OnCreate() override;

    // Until the player has found the jackpot and taken it. The coppers come from that place in the world.
    engine::Step Play(CornucopiaJackpotWin jackpot, std::uint64_t amount, engine::Vec2 horn);

private:
    void OnTapped(PuzzleTapBoxChar& tapped);
    CornucopiaJackpotWin CheckSymbol() const; // what the next copper shows
    engine::Step TurnOver(engine::Ref<CornucopiaSignalCopper> copper, CornucopiaJackpotWin jackpot);
    engine::Step ShowWinners();
    engine::Step ShowResultWindow();

    std::vector<engine::Ref<CornucopiaSignalCopper>> _coppers;
    engine::Ref<engine::Animator> _postWindow;          // has a trigger "Quit"
    std::vector<engine::Ref<engine::Node>> _postPlates; // in it, from the smallest jackpot on
    engine::Ref<NumberTickHandler> _winAmountText;
    engine::Ref<engine::Button> _quitButton;
    engine::Ref<PrizeEffects> _prizeEffects;

    CornucopiaJackpotWin _jackpot{};
    std::uint64_t _winAmount = 0;
    std::map<CornucopiaJackpotWin, std::vector<engine::Ref<CornucopiaSignalCopper>>> _found;
    bool _isCertain = false; // the third one lies open
    bool _isQuit = false;
};
