/*
 * Animates the wild and bonus symbols of the DemonHunter game. An emphasis runs as a step held in
 * _emphasis, and EndEmphasis stops it and restores picture, effects and layer; rolls and wins
 * begin by calling it. _isHype says that a bonus symbol is to keep standing out: events set it,
 * StopRoll applies it to symbols that were still rolling, and StartRoll clears it. Symbols on an
 * extra reel take another path, which sets up their kind, plays a lock clip and reports its end
 * through events.
 */
#include "machine/symbols/DemonHunterPuzzleSymbol.h"

#include "core/spin/CoreSpinResult.h"
#include "engine/animation/Animator.h"
#include "engine/core/Node.h"
#include "engine/view/Image.h"
#include "events/MachineEvents.h"
#include "framework/TovrelEventManager.h"
#include "machine/symbols/PurseSymbol.h"
#include "ui/audio/AudioManager.h"
#include "utility/StringUtility.h"
#include "utility/TypeUtility.h"

using namespace engine;

COMPONENT_TYPE(DemonHunterPuzzleSymbol, OPTIONAL(_purse))

void DemonHunterPuzzleSymbol::Init(int stop, const CoreSymbol& symbol, PuzzleReel& reel) {
    PuzzleSymbolBase::Init(stop, symbol, reel);
    // This goes by the symbol given at Init, so one that starts as anything but a bonus does not
    // hear of hypes.
    if (!IsMatchSymbolType(symbol.Data->symbolType, SymbolType::Bonus))
        return;
    TovrelEventManager::instance().AddListener(this, &DemonHunterPuzzleSymbol::OnHypeTrigger);
    TovrelEventManager::instance().AddListener(this, &DemonHunterPuzzleSymbol::OnStopBonusEffect);
}

bool DemonHunterPuzzleSymbol::IsVisible(SymbolType type) const {
    // This looks at the symbol shown at the moment, which may differ from the one given to Init.
    return IsAreaSymbol() && IsMatchSymbolType(ShownSymbol().symbolType, type);
}

bool DemonHunterPuzzleSymbol::IsInFreeSpin() const {
    return _coreSpinResult->SmallGameState == SmallGameState::DemonHunter;
}

void DemonHunterPuzzleSymbol::StartRoll() {
    _isHype = false;
    // A raised layer or hidden picture from the last spin has to be undone before the symbol moves
    // again.
    EndEmphasis();
    PuzzleSymbolBase::StartRoll();
}

void DemonHunterPuzzleSymbol::StopRoll(int reelIndex) {
    PuzzleSymbolBase::StopRoll(reelIndex);
    // The wild is tested first and is greeted in any game.
    if (IsVisible(SymbolType::Wild))
        _emphasis = Start(EmphasizeWild());
    else if (IsInFreeSpin() && IsVisible(SymbolType::Bonus))
        _emphasis = Start(EmphasizeBonus());
    // OnHypeTrigger passed this symbol over while its reel was turning, so it is lifted now. If
    // hasLayer is set, it already stands out.
    if (_isHype && !GetNode().hasLayer) // it has come in the middle
        StandOut("hype");
}

Step DemonHunterPuzzleSymbol::EmphasizeWild() {
    PlayWildtAnim("start");
    AudioManager::PlayOwnSound(AudioType::M87_ShowSpecialSymbol);
    // Without a win animator there is no clip to wait for, and the emphasis ends at once.
    if (Animator* animator = GetWinAnimator())
        co_await animator->NextEvent("OnAnimationEnd");
    EndEmphasis();
}

// In free spins they are greeted where they land instead.
void DemonHunterPuzzleSymbol::BonusEmphasize(int reelIndex) {
    PuzzleSymbolBase::BonusEmphasize(reelIndex);
    if (!IsInFreeSpin() && IsVisible(SymbolType::Bonus))
        _emphasis = Start(EmphasizeBonus());
}

Step DemonHunterPuzzleSymbol::EmphasizeBonus() {
    PlayBonusAnim("start");
    // Reels count from 0: index 4 plays M87_ReelCastle3, index 3 M87_ReelCastle2, and any other
    // M87_ReelCastle1.
    AudioManager::PlayOwnSound(
        _reelIndex == 4       ? AudioType::M87_ReelCastle3
            : _reelIndex == 3 ? AudioType::M87_ReelCastle2
                              : AudioType::M87_ReelCastle1);
    if (Node* effect = BonusBetEffect())
        co_await effect->GetBelow<Animator>()->NextEvent("OnAnimationEnd");
    // In a hype the symbol keeps its effect and layer after the clip; OnStopBonusEffect or the
    // next roll decides when they go.
    if (!_isHype)
        EndEmphasis();
}

void DemonHunterPuzzleSymbol::EndEmphasis() {
    // The step is stopped first. If it went on waiting for its clip, its own end could later clear
    // a win or hype that has begun since.
    _emphasis.Stop();
    ShowWinEffect(false);
    HideBonusBetEffect();
    SetImageEnabled(true);
    Promote(false);
}

void DemonHunterPuzzleSymbol::PlayWildtAnim(const std::string& clip) {
    if (!IsVisible(SymbolType::Wild))
        return;
    ShowWinEffect(true);
    if (Animator* animator = GetWinAnimator())
        animator->Play(clip);
}

void DemonHunterPuzzleSymbol::PlayBonusAnim(const std::string& clip) {
    Node* effect = IsVisible(SymbolType::Bonus) ? BonusBetEffect() : nullptr;
    if (!effect)
        return;
    // Picture and effect take turns: the picture stays hidden while the effect shows, until
    // EndEmphasis swaps them back.
    SetImageEnabled(false);
    effect->SetActive(true);
    effect->GetBelow<Animator>()->Play(clip);
}

float DemonHunterPuzzleSymbol::GetTriggerWildWinDuration(const std::string& clip) const {
    // Without an animator the duration is 0, and GetBonusDuration does the same without an effect.
    Animator* animator = GetWinAnimator();
    return animator ? animator->LengthOf(clip) : 0;
}

float DemonHunterPuzzleSymbol::GetBonusDuration(const std::string& clip) {
    Node* effect = BonusBetEffect();
    return effect ? effect->GetBelow<Animator>()->LengthOf(clip) : 0;
}

// The reel that has just raised the hopes is still about to stop its symbols.
void DemonHunterPuzzleSymbol::OnHypeTrigger(const HypeTriggerEvent& event) {
    if (!event.IsHype) // the last reel has told how it ends
        return;
    _isHype = true;
    // What a turning reel will show has yet to land, so its symbols just keep the flag until
    // StopRoll.
    if (!_isReelRolling)
        StandOut("hype");
}

void DemonHunterPuzzleSymbol::OnStopBonusEffect(const DemonHunterStopBonusEffect& event) {
    // With a target symbol the flag stays set, and visible bonus symbols change to BackIdle on
    // their raised layer. Without one it is cleared and they return to normal.
    _isHype = event.HaveTargetSymbol;
    if (_isHype)
        StandOut("BackIdle");
    else if (IsVisible(SymbolType::Bonus))
        EndEmphasis();
}

void DemonHunterPuzzleSymbol::StandOut(const std::string& clip) {
    // The check sits here so that the handlers can call this for whatever symbol is shown.
    if (!IsVisible(SymbolType::Bonus))
        return;
    Promote(true);
    PlayBonusAnim(clip);
}

void DemonHunterPuzzleSymbol::ShowWin(WinType type, bool shouldRespin) {
    if (!IsAreaSymbol())
        return;
    // A greeting still under way would hide the win effect when its clip ends, so it is stopped
    // before the win begins.
    EndEmphasis();
    PuzzleSymbolBase::ShowWin(type, shouldRespin);
    // Both calls test the shown type themselves, so a symbol that is neither wild nor bonus plays
    // neither clip.
    PlayWildtAnim("Win");
    PlayBonusAnim("bonuswin");
    // Scroll events matter only while a win shows; HideWin takes the listener off again.
    TovrelEventManager::instance().AddListener(this, &DemonHunterPuzzleSymbol::OnWinScroll);
}

void DemonHunterPuzzleSymbol::HideWin() {
    EndEmphasis();
    TovrelEventManager::instance().RemoveListener(this, &DemonHunterPuzzleSymbol::OnWinScroll);
    PuzzleSymbolBase::HideWin();
}

void DemonHunterPuzzleSymbol::OnWinScroll(const WinScrollEffect& event) {
    // Wilds follow ShowScroll and the others ShowNormal. With just ShowScroll set, the wilds rise
    // while the rest go back down.
    Promote(IsVisible(SymbolType::Wild) ? event.ShowScroll : event.ShowNormal);
}

void DemonHunterPuzzleSymbol::Promote(bool isOnTop) {
    // As with the raised reel in PuzzleMachineThemeSkin, hasLayer is the switch and layer 1 the
    // place above GlobalMask.
    GetNode().hasLayer = isOnTop;
    GetNode().layer = 1;
}

void DemonHunterPuzzleSymbol::InitExtraReelPuzzleSymbol() {
    const SymbolData& data = *Symbol().Data;
    // The kind is read from the winEffect text of the symbol's data. Only a TextSymbol with a
    // purse shows its multiplier as a number.
    _demnSymbolType = TypeUtility::GetEnumFromString<DemonHunterSymbolType>(data.winEffect);
    if (_demnSymbolType == DemonHunterSymbolType::TextSymbol && _purse)
        _purse->Init(data.multiplier, &StringUtility::FormatNumberWithKM);
}

Step DemonHunterPuzzleSymbol::StartExtraWinEffect() {
    if (!BonusBetEffect())
        co_return;
    Node& effect = *BonusBetEffect();
    // The effect takes over the symbol's sprite, because the symbol's own picture is hidden while
    // it plays.
    effect.GetBelow<Image>()->sprite = _image->sprite;
    SetImageEnabled(false);
    effect.SetActive(true);
    if (_demnSymbolType == DemonHunterSymbolType::Special)
        AudioManager::PlayOwnSound(AudioType::M87_Chains);
    Animator& animator = *effect.GetBelow<Animator>();
    animator.Play("lock");
    co_await animator.NextEvent("OnAnimationEnd");
    // Both events wait for the clip to end. The second, with all flags false, removes GlobalMask
    // and lowers the symbols that listen for scrolls.
    TovrelEventManager::instance().Raise(DemonHunterExtraSymbolAnimEnd{_demnSymbolType});
    TovrelEventManager::instance().Raise(WinScrollEffect{false, false, false});
}

void DemonHunterPuzzleSymbol::ResetExtraSymbolAnim() {
    // StartExtraWinEffect leaves its effect showing after the clip, so it is switched off here.
    HideBonusBetEffect();
    ChangeBlurEffect(false);
}
