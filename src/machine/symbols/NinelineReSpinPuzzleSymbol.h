#pragma once
#include "machine/symbols/PuzzleSymbolBase.h"

namespace engine {
class Animator;
class Text;
} // namespace engine

struct NinelineSpinResult;

// Of machines whose bonus bets start a game in which they stay on their reels. A bonus bet tells what it is
// worth; in the game, one without a worth of its own multiplies all others.
class NinelineReSpinPuzzleSymbol : public PuzzleSymbolBase {
    COMPONENT(NinelineReSpinPuzzleSymbol, PuzzleSymbolBase)
public:
    void OnEnable() override;

    void StartRoll() override;
    void Fresh(const CoreSymbol& symbol, int reelIndex, bool shouldHalt) override;
    void StopRoll(int reelIndex) override;
    bool IsPlayingAnimation() const override { return _landing.IsRunning(); }

    void StateIn(SmallGameState state) override;
    void Settle(SmallGameState state) override;
    void StateOut(SmallGameState state) override;
    void PlayBonusBetAnim(const std::string& name); // a clip of the bonus bet
    void RefreshBonus();                            // the ratios were multiplied

    void ShowWin(WinType type, bool shouldRespin) override;
    void StartWinNotMatchEffect() override;
    void EndWinNotMatchEffect() override;
    void ChangeBlurEffect(bool isBlurred) override;

protected:
    void SetImageEnabled(bool value) override;
    bool IsBonusBet() const { return Symbol().Data->symbolType == SymbolType::BonusBet; }

private:
    const NinelineSpinResult* GetBonusResult() const; // null in ordinary spins
    float GetBetRatio() const;                        // that it lands with, before a multiplication
    void ShowBetRatio(float ratio, std::uint64_t bet);
    engine::Step Land(std::string clip);

    // Of a bonus bet; null until it comes into the window for the first time.
    engine::Animator* _bonusBetAnimator = nullptr;
    engine::Text* _bonusBetText = nullptr;
    float _betRatio = 0;
    engine::StepHandle _landing;
};
