#pragma once
#include "machine/symbols/PuzzleSymbolBase.h"

class PurseSymbol;
struct DemonHunterStopBonusEffect;
struct HypeTriggerEvent;
struct WinScrollEffect;

// What a symbol of the extra reel does when it has won. Those of the machine's own reels are Normal.
ENUM(DemonHunterSymbolType, Normal, General, Special, TextSymbol)

// Of the machine that hunts monsters. On its reels wilds greet the player as they land, and bonus symbols
// stay awake as long as they may still start the game. On the extra reel the one that has won is chained.
class DemonHunterPuzzleSymbol : public PuzzleSymbolBase {
    COMPONENT(DemonHunterPuzzleSymbol, PuzzleSymbolBase)
public:
    void Init(int stop, const CoreSymbol& symbol, PuzzleReel& reel) override;
    void StartRoll() override;
    void BonusEmphasize(int reelIndex) override;
    void StopRoll(int reelIndex) override;
    void ShowWin(WinType type, bool shouldRespin) override;
    void HideWin() override;

    // For the bonus game: clips of visible wilds and bonus symbols, and their seconds. Others stay as they
    // are.
    void PlayWildtAnim(const std::string& clip);
    void PlayBonusAnim(const std::string& clip);
    float GetTriggerWildWinDuration(const std::string& clip) const;
    float GetBonusDuration(const std::string& clip);

    // On the extra reel.
    void InitExtraReelPuzzleSymbol();   // after Init
    engine::Step StartExtraWinEffect(); // it tells when it is over: DemonHunterExtraSymbolAnimEnd
    void ResetExtraSymbolAnim();
    DemonHunterSymbolType ExtraSymbolType() const { return _demnSymbolType; }

private:
    bool IsVisible(SymbolType type) const;
    bool IsInFreeSpin() const;
    engine::Step EmphasizeWild();
    engine::Step EmphasizeBonus();
    void EndEmphasis();
    void OnHypeTrigger(const HypeTriggerEvent& event);
    void OnStopBonusEffect(const DemonHunterStopBonusEffect& event);
    void StandOut(const std::string& clip); // a visible bonus symbol, in the dark
    void OnWinScroll(const WinScrollEffect& event);
    void Promote(bool isOnTop); // over its neighbours, and over what the game darkens

    engine::Ref<PurseSymbol> _purse; // only on the extra reel

    DemonHunterSymbolType _demnSymbolType = DemonHunterSymbolType::Normal;
    bool _isHype = false; // the reels raise hopes of a big win, or bonus symbols have fulfilled them
    engine::StepHandle _emphasis;
};
