/*
 * Puts an amount, or a multiplier such as 5X, on bonus bet symbols and plays their clips through
 * spin, landing and bonus game. OnEnable finds the effect's text and animator once; after that, a
 * non-null _bonusBetText marks the symbol as a dressed bonus bet. _betRatio holds the ratio shown
 * last, where 0 stands for the multiplier, and it picks clips and sounds. On a running reel Fresh
 * writes random ratios, until the symbol at the reel's stop gets its real one.
 */
#include "machine/symbols/NinelineReSpinPuzzleSymbol.h"

#include "core/features/CoreNinelineReSpin.h"
#include "core/spin/CoreSpinResult.h"
#include "core/spin/MachineConfig.h"
#include "core/spin/SmallGameConfigs.h"
#include "engine/animation/Animator.h"
#include "engine/core/Node.h"
#include "engine/view/Image.h"
#include "engine/view/Text.h"
#include "machine/GameData.h"
#include "machine/MachineController.h"
#include "ui/audio/AudioManager.h"
#include "utility/MathUtility.h"
#include "utility/RandomUtility.h"
#include "utility/StringUtility.h"

using namespace engine;

COMPONENT_TYPE(NinelineReSpinPuzzleSymbol)

namespace {

constexpr float kDark = 0.5f; // brightness

const NinelineReSpinConfig& Game() {
    return *MachineController::Instance().MachineConfig().GetSmallGameConfig<NinelineReSpinConfig>(
        SmallGameState::NinelineReSpin);
}

// Of symbols that only pass by: no draw of the machine's own.
float RollBetRatio() {
    return Game().BonusBetRatio[Game().BetRollHelper.RollAnyIndex(RandomUtility::SharedGenerator())];
}

} // namespace

void NinelineReSpinPuzzleSymbol::OnEnable() {
    // A text found earlier ends this too, so a symbol that is switched off and on keeps its
    // amount.
    if (_bonusBetText || !Symbol() || !IsBonusBet()) // it has no symbol yet while it is made
        return;
    Node* effect = BonusBetEffect();
    if (!effect)
        return;
    effect->SetActive(true);
    _bonusBetAnimator = effect->GetBelow<Animator>();
    _bonusBetText = effect->GetBelow<Text>();
    SetImageEnabled(false);
    ShowBetRatio(RollBetRatio(), MachineController::Instance().GameData().BetAmount());
}

// Its effect has a picture of its own.
void NinelineReSpinPuzzleSymbol::SetImageEnabled(bool value) {
    // Once the text is found, even a call with true leaves the plain picture off.
    PuzzleSymbolBase::SetImageEnabled(value && !_bonusBetText);
}

// The amount stays readable on a running reel.
void NinelineReSpinPuzzleSymbol::ChangeBlurEffect(bool isBlurred) {
    PuzzleSymbolBase::ChangeBlurEffect(isBlurred);
    // Only the image on the text's parent is disabled. The parent node stays active, or the text
    // below it would vanish too.
    if (_bonusBetText)
        _bonusBetText->GetNode().Parent()->Get<Image>()->SetEnabled(!isBlurred);
}

const NinelineSpinResult* NinelineReSpinPuzzleSymbol::GetBonusResult() const {
    return dynamic_cast<const NinelineSpinResult*>(_puzzleSpinResult.get());
}

float NinelineReSpinPuzzleSymbol::GetBetRatio() const {
    const float ratio = _coreSpinResult->SymbolList[_reelIndex].BetRatio;
    const NinelineSpinResult* bonus = GetBonusResult();
    // With SeveralIndex at 0 or more the listed ratio is already multiplied, so it is divided
    // back: 10 with a factor of 5 lands as 2. RefreshBonus shows the multiplied one later. A ratio
    // of 0 stays 0 and still reads as the multiplier.
    return bonus && bonus->SeveralIndex >= 0 ? ratio / Game().SeveralBonusBetRatio : ratio;
}

void NinelineReSpinPuzzleSymbol::ShowBetRatio(float ratio, std::uint64_t bet) {
    _betRatio = ratio;
    _bonusBetText->text = ratio > 0 ? StringUtility::FormatNumberWithKM(MathUtility::ScaleCredits(bet, ratio))
                                    : std::to_string(static_cast<int>(Game().SeveralBonusBetRatio)) + "X";
}

void NinelineReSpinPuzzleSymbol::StartRoll() {
    PuzzleSymbolBase::StartRoll();
    PlayBonusBetAnim(!GetBonusResult() ? "Idle" : _betRatio > 0 ? "SpinMask" : "GoldIdle");
}

void NinelineReSpinPuzzleSymbol::Fresh(const CoreSymbol& symbol, int reelIndex, bool shouldHalt) {
    PuzzleSymbolBase::Fresh(symbol, reelIndex, shouldHalt);
    if (!_bonusBetText)
        return;
    // Other symbols of a halting reel fail the index test and get a random ratio.
    const bool isResult = shouldHalt && _coreSpinResult->Stops[reelIndex] == _symbolIndex;
    ShowBetRatio(isResult ? GetBetRatio() : RollBetRatio(), _coreSpinResult->BetAmount);
    if (GetBonusResult())
        PlayBonusBetAnim(_betRatio > 0 ? "SpinMask" : "GoldIdle");
}

void NinelineReSpinPuzzleSymbol::StopRoll(int reelIndex) {
    PuzzleSymbolBase::StopRoll(reelIndex);
    if (!_bonusBetText || !IsMidSymbol())
        return;
    const BasicConfig& basic = MachineController::Instance().BasicConfig();
    const bool isGreat = _betRatio == 0;
    AudioManager::PlaySound(isGreat ? basic.BonusBetPowerAudio : basic.BonusBetAudio);
    // The handle is what IsPlayingAnimation asks: it stays true until the clip's OnAnimationEnd.
    _landing = Start(Land(isGreat ? "BonusBetSeveralOn" : GetBonusResult() ? "ReSpinShow" : "NormalShow"));
}

// The clip comes by value, so the coroutine keeps its own string and no reference to the caller's
// temporary.
Step NinelineReSpinPuzzleSymbol::Land(std::string clip) {
    PlayBonusBetAnim(clip);
    co_await _bonusBetAnimator->NextEvent("OnAnimationEnd");
}

// Nothing but bonus bets counts in the game.
void NinelineReSpinPuzzleSymbol::StateIn(SmallGameState) {
    if (!IsBonusBet())
        GetNode().brightness = kDark;
}

void NinelineReSpinPuzzleSymbol::Settle(SmallGameState) {
    PlayBonusBetAnim("Settle");
}

void NinelineReSpinPuzzleSymbol::StateOut(SmallGameState) {
    GetNode().brightness = 1;
}

void NinelineReSpinPuzzleSymbol::PlayBonusBetAnim(const std::string& name) {
    // Symbols without an effect have no animator, so callers needn't check first.
    if (_bonusBetAnimator)
        _bonusBetAnimator->Play(name);
}

void NinelineReSpinPuzzleSymbol::RefreshBonus() {
    const NinelineSpinResult* bonus = GetBonusResult();
    if (!bonus || !_bonusBetText || !IsMidSymbol())
        return;
    // The multiplier's own ratio isn't above 0, so its text stays as it is.
    if (const float ratio = bonus->ReelResultDic[_reelIndex].BetRatio; ratio > 0)
        ShowBetRatio(ratio, _coreSpinResult->BetAmount);
}

void NinelineReSpinPuzzleSymbol::ShowWin(WinType type, bool shouldRespin) {
    PuzzleSymbolBase::ShowWin(type, shouldRespin);
    PlayBonusBetAnim("NormalShow");
}

void NinelineReSpinPuzzleSymbol::StartWinNotMatchEffect() {
    PuzzleSymbolBase::StartWinNotMatchEffect();
    if (_bonusBetText)
        BonusBetEffect()->brightness = kDark;
}

void NinelineReSpinPuzzleSymbol::EndWinNotMatchEffect() {
    PuzzleSymbolBase::EndWinNotMatchEffect();
    if (_bonusBetText)
        BonusBetEffect()->brightness = 1;
}
