#pragma once
#include "machine/bonus_views/BonusView.h"

#include <vector>

namespace engine {
class Animator;
class Button;
class Text;
} // namespace engine

class CoreCornucopia;
class CoreSpinResult;
class CornucopiaTurnOverCopperController;
class NumberTickHandler;
class PuzzleTapBoxPlayBoard;
struct CornucopiaRoundResult;

// The horn of plenty above the reels. It pours out free spins, of which the player chooses one of three
// series, or coppers with a jackpot among them. Beside the game its lights follow the reels.
class PuzzleCornucopia : public BonusView {
    COMPONENT(PuzzleCornucopia, BonusView)
public:
    void Init(PuzzleMachine& machine) override;
    engine::Step
    Play(CoreSmallGameBase* core, std::uint64_t bet, engine::Ref<PuzzleMachine> machine) override;
    void OnFrame() override;

private:
    enum class Light { Idle, LowWin, BigWin, BonusGame, None };

    engine::Step FlyCoin(const CoreSpinResult* result); // from the horn on the reels to the one above them
    engine::Step PlayFreeSpins(const CoreCornucopia* game);
    engine::Step ChooseSign();
    engine::Step Spin(const CornucopiaRoundResult* round);
    engine::Step ShowFreeSpin(const CornucopiaRoundResult* round);
    engine::Step ShowWin(const CornucopiaRoundResult* round); // and pays it
    engine::Step Settle();
    engine::Step PlayCoppers(const CoreCornucopia* game);
    void BecomeEvening(bool isEvening);
    void ShowLight(Light light);
    bool IsGongLit() const;

    engine::Ref<engine::Animator> _cornucopia; // has triggers "Catch" and "Leave"
    engine::Ref<engine::Node> _blessing;       // at the horn on the reels
    engine::Ref<engine::Node> _freeSpinCoinFly, _freeSpinCoinFlyEnd;
    engine::Ref<engine::Node> _lights;                         // around the reels
    std::vector<engine::Ref<engine::Node>> _circulationLights; // of them, one is shown
    engine::Ref<engine::Node> _gongLight, _epicWinEffect;
    engine::Ref<engine::Node> _evening; // goes behind the machine

    // The signs are named by their numbers of free spins; for each the window has a trigger "Select_" + name.
    engine::Ref<engine::Animator> _freeSpinSelectWindow;
    std::vector<engine::Ref<engine::Button>> _freeSpinSelectSigns;
    std::vector<engine::Ref<engine::Text>> _extraRatios; // on them

    engine::Ref<PuzzleTapBoxPlayBoard> _playBoard; // the number of this spin, and what all have won
    engine::Ref<engine::Text> _freeSpinMaxTimes;
    engine::Ref<engine::Animator> _freeSpinAddStep, _freeSpinExtraRadio, _freeSpinPost;
    engine::Ref<engine::Text> _freeSpinExtraRadioText;
    engine::Ref<NumberTickHandler> _freeSpinWin;

    engine::Ref<CornucopiaTurnOverCopperController> _turnOverCopper;

    engine::Ref<PuzzleMachine> _machine;
    int _tap = 0; // free spins on the sign that was chosen; 0 before that
    std::uint64_t _winAmount = 0;
};
