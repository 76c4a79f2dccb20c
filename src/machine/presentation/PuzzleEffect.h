#pragma once
#include "core/spin/CoreDefine.h"
#include "engine/core/Component.h"
#include "machine/presentation/ReelSideEffects.h"
#include "machine/presentation/SymbolWinDisplay.h"

#include <vector>

namespace engine {
class Animator;
} // namespace engine

class NumberTickHandler;
class PuzzleMachine;
class SideLights;
class SpecialWinEffect;
enum class SpinMode;

// What the lights on a machine's outline follow. Only machines with such lights hear of it.
ENUM(
    MeshLightState,
    None,
    PuzzleEnter,
    PuzzleIdle,
    PuzzleSpin,
    PuzzleSuperSymbol,
    PuzzleHype,
    PuzzleLowWin,
    PuzzleHighWin,
    PuzzleFreeSpinStart,
    PuzzleFreeSpin,
    PuzzleBigWin)

// Lights around the reels, and how wins are shown: the symbols that have won, lights at their reels, and for
// big wins a banner that counts. A touch closes the banner once it has counted.
class PuzzleEffect : public engine::Component {
    COMPONENT(PuzzleEffect, engine::Component)
public:
    void Init(PuzzleMachine& machine);

    // The phases of a round.
    void EnterSpin();
    void EndSpinEffect(); // all reels stand
    void StartRespinPreEffect();
    void StartHypeEffect();
    void StartSmallGameEffect(); // a bonus game turns the reels again
    void EndSmallGameEffect();

    void StartWinEffect(WinType type, NormalWinType normalType, bool shouldRespin, bool changeShowLine);
    // The lines and symbols alone, without lights, numbers and sounds.
    void StartWinEffectWithOutSpecialEffect(
        WinType type, NormalWinType normalType, bool shouldRespin, bool changeShowLine);
    void StartWinEffect(const std::vector<std::vector<int>>& rows) { _symbols.ShowRows(rows); } // by reel
    void EndWinEffect();
    void EndWinEffectWithSymbolWin(); // the symbols stay lit until the reels turn again
    void HideStrongSpecialSymbolEffect() { _symbols.HideStrongSpecialSymbolEffect(); }

    void OnClickQuitEffect(); // closes the banner
    // Whether the player may be asked then what he thinks of the game.
    static bool CanPopStarComment(WinType type);
    static void PlayDoubleWinAnim(engine::Animator& anim);
    bool IsShowingSpecialWinEffect() const;
    SpinMode PreSpinMode() const { return _preSpinMode; } // in which the last banner came
    void OnFrame() override;

private:
    void StartIdleEffect();
    void RaiseMeshLightStateChangeEvent(MeshLightState state);
    void ShowNormalWinEffect(NormalWinType type);
    void HideNormalWinEffect();
    void ShowSpecialWinEffect(WinType type);
    void HideSpecialWinEffect();
    engine::Step Shake(float strength);
    std::uint64_t GetSpecialWinAmount() const;
    engine::Step TryPlayDoubleSpecialWinAnim(std::uint64_t win, float delay);
    void PlaySpecialWinSound();
    void DecorateBanner(bool isShown);
    void OnNumberCounted(NumberTickHandler&);

    std::vector<engine::Ref<SpecialWinEffect>> _banners; // one for each kind of big win
    engine::Ref<engine::Node> _highWin;                  // what a high normal win adds
    engine::Ref<engine::Node> _upperWinEffect;           // and banners

    PuzzleMachine* _machine = nullptr;
    SymbolWinDisplay _symbols;
    ReelSideEffects _sides;
    engine::Ref<SideLights> _sideLights;     // behind the reels
    engine::Node* _wholeReelLight = nullptr; // shown with every win; machines may lack it
    engine::Node* _respinPreEffect = nullptr;
    engine::Node* _smallGameEffect = nullptr; // null on machines without any
    engine::StepHandle _startToIdle;

    engine::Ref<SpecialWinEffect> _banner; // that is shown
    bool _canTouchToCancelEffect = false;
    SpinMode _preSpinMode{};
    engine::StepHandle _resumeMusic, _doubling;
};
