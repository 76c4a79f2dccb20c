#pragma once
#include "core/spin/CoreDefine.h"
#include "engine/core/Component.h"
#include "machine/presentation/ReelSideEffects.h"
#include "machine/presentation/SymbolWinDisplay.h"

#include <variant>
#include <vector>

class ButterflyHitController;
class ButterflyHitEffectController;
class PuzzleMachine;
class PuzzleMeshLightController;
class SideLights;
class SmallGameEffectBase;
class SpecialReelBackController;
class SpecialWinBanners;
class SymbolFlyEffectController;
enum class MeshLightState;
enum class SpinMode;

// Lights around the reels, and how wins are shown: the symbols that have won, lights at their reels, and a
// banner for a big win.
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
    // What it shows; null on machines without any. Free spins have their counters there.
    engine::Node* SmallGameEffect() const;
    SymbolFlyEffectController& SymbolFlyEffect() const { return *_symbolFlyEffect; } // to those counters

    // What free spins make of the panel behind the symbols, on machines that have one.
    void StartSpecialReelBackEffectAnimation(const std::string& clip);
    void StartSpecialReelBackEffectAnimationTrigger(const std::string& trigger);

    // On machines where something flies to the wins of free spins.
    engine::Step StartButterflyHit();
    void StartButterflyHitTwinkle();
    const ButterflyHitController* ButterflyHit() const { return _butterflyHit; } // null on others

    void StartWinEffect(WinType type, NormalWinType normalType, bool shouldRespin, bool changeShowLine);
    // The lines and symbols alone, without lights, numbers and sounds.
    void StartWinEffectWithOutSpecialEffect(
        WinType type, NormalWinType normalType, bool shouldRespin, bool changeShowLine);
    void StartWinEffect(const std::vector<std::vector<int>>& rows) { _symbols.ShowRows(rows); } // by reel
    void EndWinEffect();
    void EndWinEffectWithSymbolWin(); // the symbols stay lit until the reels turn again
    void HideStrongSpecialSymbolEffect() { _symbols.HideStrongSpecialSymbolEffect(); }

    bool IsShowingSpecialWinEffect() const; // a banner
    void TouchSpecialWinEffect();           // closes it once it has counted
    SpinMode PreSpinMode() const;           // in which the last banner came, or went
    // Whether the player may be asked after it what he thinks of the game.
    static bool CanPopStarComment(WinType type);

    // Nothing on machines without mesh lights. With a reel from 0 or the multiplier of the next win, see
    // there.
    static void
    RaiseMeshLightStateChangeEvent(MeshLightState state, std::variant<std::monostate, int, float> data = {});

private:
    void StartIdleEffect();
    void ShowNormalWinEffect(NormalWinType type);
    void HideNormalWinEffect();
    void ShowSpecialWinEffect(WinType type);
    void HideSpecialWinEffect();

    engine::Ref<SpecialWinBanners> _banners;
    engine::Ref<engine::Node> _highWin; // what a high normal win adds

    PuzzleMachine* _machine = nullptr;
    SymbolWinDisplay _symbols;
    ReelSideEffects _sides;
    engine::Ref<SideLights> _sideLights;     // behind the reels
    engine::Node* _wholeReelLight = nullptr; // shown with every win; machines may lack it
    engine::Node* _respinPreEffect = nullptr;
    SmallGameEffectBase* _smallGameEffect = nullptr; // null on machines without any
    SpecialReelBackController* _specialReelBack = nullptr;
    SymbolFlyEffectController* _symbolFlyEffect = nullptr;
    ButterflyHitController* _butterflyHit = nullptr;
    ButterflyHitEffectController* _butterflyHitEffect = nullptr; // null on machines without butterflies
    PuzzleMeshLightController* _meshLights = nullptr;
    engine::StepHandle _startToIdle;
};
