/*
 * Shows one stop of a reel as a sharp picture, a blurred one or an effect that takes the picture's
 * place. Two symbols matter: Data() is the one that the strip has here, and _shown the one whose
 * picture is up, which Fresh and SwitchSymbolByName may change and StartRoll sets back. Win and
 * bonus bet effects belong to _shown, the strong special effect to Data(). Effects are made at
 * their first use, kept, and from then on only switched on and off. Init must come first, and
 * SetResult before Fresh, which reads the result.
 */
#include "machine/symbols/PuzzleSymbolBase.h"

#include "assets/AssetManager.h"
#include "assets/MachineViews.h"
#include "core/spin/CoreMachine.h"
#include "engine/animation/Animator.h"
#include "engine/animation/Tween.h"
#include "engine/core/Node.h"
#include "engine/core/World.h"
#include "engine/view/Image.h"
#include "machine/MachineController.h"
#include "machine/reels/PuzzleReel.h"
#include "machine/reels/PuzzleReelEffects.h"
#include "machine/symbols/PuzzleResourceManager.h"
#include "ui/audio/AudioManager.h"
#include "utility/ListUtility.h"
#include "utility/RandomUtility.h"

#include <cmath>

using namespace engine;

COMPONENT_TYPE(
    PuzzleSymbolBase,
    FIELD(_image),
    FIELD(_blurImage),
    FIELD(_hypeBlurImage),
    OPTIONAL(_effectParent),
    OPTIONAL(_hypeDarkBack),
    OPTIONAL(_hypeSymbolEffect))

namespace {

constexpr float kPlainHintSeconds = 0.5f; // of symbols without a strong special effect

const BasicConfig& Settings() {
    return MachineController::Instance().BasicConfig();
}

const SymbolData& GetSymbolData(const std::string& name) {
    return *MachineController::Instance().MachineConfig().SymbolConfig.GetSymbolData(name);
}

} // namespace

void PuzzleSymbolBase::Init(int stop, const CoreSymbol& symbol, PuzzleReel& reel) {
    _symbolIndex = stop;
    _coreSymbol = symbol;
    _reel = &reel;
    _reelIndex = reel.ReelIndex();
    // Must come before ChangeBlurEffect, which reads _shown to tell whether the symbol is blank.
    ShowPicture(Data());
    ChangeHypeEffect(false);
    // The sheet counts reels from 1: reel 0 is mirrored if the list holds a 1.
    if (Data().canMirror && ListUtility::Contains(Data().mirrorReelIndexes, _reelIndex + 1))
        GetNode().SetRotation({0, 180, 0});
    // Not from the machine's own generator: a visit alone must not change its next spins.
    if (!Settings().RewindAnimations.empty())
        _rewindAnimation = RandomUtility::RandomIndexWithoutRandomGenerator(Settings().RewindAnimations);
    ChangeBlurEffect(false);
}

void PuzzleSymbolBase::ShowPicture(const SymbolData& symbol) {
    // Symbols are compared by address, here and as keys of the effect maps, so their data must
    // stay where it is while this symbol lives.
    if (std::exchange(_shown, &symbol) == &symbol)
        return;
    // The images keep their old sprites, and nothing is hidden here: SetImageEnabled and
    // ChangeBlurEffect do that when they next run.
    if (symbol.symbolType == SymbolType::Blank)
        return; // never seen
    const std::string picture = "Images/Symbols/" + symbol.artAsset;
    _image->sprite = picture;
    _image->SetNativeSize();
    const PuzzleResourceManager& made = MachineController::Instance().ResourceManager();
    const auto showBlur = [&](Image& image, const std::map<std::string, std::string>& sprites) {
        const auto sprite = sprites.find(symbol.name);
        // Symbols without a made sprite, such as those of machines with UserBlurImage, use one
        // picture for both blurs.
        image.sprite = sprite == sprites.end() ? picture + "_Blur" : sprite->second;
        image.SetNativeSize();
        // The size is doubled from the native one set just before, so repeated calls do not make
        // it grow.
        image.GetNode().SetSize(image.GetNode().Size() * 2); // both kinds are half as large as they are shown
    };
    showBlur(*_blurImage, made.SymbolBlurSpriteDict());
    showBlur(*_hypeBlurImage, made.SymbolHypeBlurSpriteDict());
}

// Hidden, in the place of the symbol. Null without a name.
Node* PuzzleSymbolBase::AddEffect(const std::string& name) {
    if (name.empty())
        return nullptr;
    Node* parent = _effectParent ? _effectParent.Get() : &GetNode();
    Node* effect = UIUtility::CreateMachineAsset(
        "Effect/Prefab/" + name, MachineController::Instance().Name(), parent, true, true, true);
    if (effect)
        effect->SetActive(false);
    return effect;
}

Node* PuzzleSymbolBase::BonusBetEffect() {
    // A null is kept as well, so a symbol that names no effect is not tried again.
    const auto [effect, isNew] = _bonusBetEffects.try_emplace(_shown, nullptr);
    if (isNew)
        effect->second = AddEffect(_shown->bonusBetEffect);
    return effect->second;
}

// Makes none: all symbols of a reel hide theirs when it starts.
void PuzzleSymbolBase::HideBonusBetEffect() {
    for (const auto& [symbol, effect] : _bonusBetEffects) {
        // The picture comes back only where an effect was really showing; otherwise it would
        // appear over a blurred symbol.
        if (effect && effect->IsActiveSelf()) {
            effect->SetActive(false);
            SetImageEnabled(true);
        }
    }
}

void PuzzleSymbolBase::SetResult(
    int reelIndex,
    std::shared_ptr<const CoreSpinResult> result,
    std::shared_ptr<const PuzzleSpinResultBase> viewResult) {
    _reelIndex = reelIndex;
    _coreSpinResult = std::move(result);
    _puzzleSpinResult = std::move(viewResult);
}

void PuzzleSymbolBase::StartRoll() {
    _isReelRolling = true;
    // Undoes what a switch or the last spin's result has put here.
    ShowPicture(Data());
}

void PuzzleSymbolBase::Fresh(const CoreSymbol& symbol, int, bool shouldHalt) {
    if (_reelIndex < std::ssize(_coreSpinResult->ReelSymbolList)) { // each cell was drawn by itself
        // The row is counted from the reel's stop: with a stop of 12, symbol 13 is in row 1.
        const int row = _symbolIndex - _coreSpinResult->Stops[_reelIndex];
        // While the reel halts, the picture must be that of the result; before that, the symbol
        // passed in will do.
        const SymbolData* shown =
            shouldHalt ? _coreSpinResult->GetStopSymbol(_reelIndex, row).Data : symbol.Data;
        // Replaced by a random one of the named symbols; if the machine names none, the volatile
        // symbol's own picture stays.
        if (shown->symbolType == SymbolType::Volatile && !Settings().SwitchSymbolNames.empty())
            shown = &RollPassingSymbol();
        ShowPicture(*shown);
    }
    ChangeBlurEffect(true);
}

// Outside of the window it keeps the row from which it has left.
bool PuzzleSymbolBase::IsMidSymbol() const {
    return Offset == 0 && GetNode().IsActiveSelf();
}

bool PuzzleSymbolBase::IsAreaSymbol() const {
    return std::abs(Offset) <= 1 && GetNode().IsActiveSelf();
}

const SymbolData& PuzzleSymbolBase::RollPassingSymbol() {
    return GetSymbolData(RandomUtility::RandomIndexWithoutRandomGenerator(Settings().SwitchSymbolNames));
}

void PuzzleSymbolBase::BonusEmphasize(int) {
    // Goes by the picture that is up, not by the strip, so a symbol switched to a bonus one counts
    // too.
    if (!IsAreaSymbol() || !IsMatchSymbolType(_shown->symbolType, SymbolType::Bonus))
        return;
    _reel->Effects().LightCell(Offset);
    Jump();
}

// There is nothing left to hope for; what has won is lit anew.
void PuzzleSymbolBase::AllReelStop() {
    if (IsMidSymbol())
        _reel->Effects().EndCellLights();
}

void PuzzleSymbolBase::SetImageEnabled(bool value) {
    // Blanks stay hidden whatever the caller asks, so callers need not check for them.
    _image->GetNode().SetActive(value && !IsBlank());
}

void PuzzleSymbolBase::ChangeBlurEffect(bool isBlurred) {
    SetImageEnabled(!isBlurred);
    const bool isShown = isBlurred && !IsBlank();
    _blurImage->GetNode().SetActive(isShown);
    // While the reel is hyping, this one shows in addition to the normal blur.
    _hypeBlurImage->GetNode().SetActive(isShown && _reel->IsHyping());
}

void PuzzleSymbolBase::ChangeHypeEffect(bool isShown) {
    for (Node* effect : {_hypeDarkBack.Get(), _hypeSymbolEffect.Get()}) {
        if (effect)
            effect->SetActive(isShown);
    }
}

void PuzzleSymbolBase::ShowWin(WinType, bool shouldRespin) {
    // A clip still running would leave the picture turned or scaled while Jump scales it.
    EndAnimation();
    ShowWinEffect(true);
    Jump();
    // Comes after ShowWinEffect, which may switch the picture on; a strong effect has to hide it
    // again.
    ShowStrongSpecialWinEffect();
    if (shouldRespin)
        _respinEffects = Start(PlayRespinEffects());
}

void PuzzleSymbolBase::Jump() {
    // Finishes an earlier jump first, or two of them would scale the same picture at once.
    _winJump.Complete();
    _winJump = Start(GrowAndShrink());
}

Step PuzzleSymbolBase::GrowAndShrink() {
    const Ref<Node> picture = &_image->GetNode();
    co_await ScaleTo(picture, {1.2f, 1.2f, 1}, 0.12f);
    co_await ScaleTo(picture, {1, 1, 1}, 0.3f, Ease::OutBack);
}

void PuzzleSymbolBase::ShowWinEffect(bool isShown) {
    // A symbol that names no effects gets an empty list, so this runs once for each symbol shown
    // here.
    if (isShown && !_winEffects.contains(_shown)) {
        std::vector<Node*>& effects = _winEffects[_shown];
        for (const std::string& name : {_shown->winEffect3D, _shown->winEffect}) {
            if (Node* effect = AddEffect(name))
                effects.push_back(effect);
        }
    }
    // Without an effect of its own the symbol keeps its picture, and the win shows only by the
    // jump.
    const bool isReplaced = isShown && !_winEffects[_shown].empty();
    for (const auto& [symbol, effects] : _winEffects) {
        for (Node* effect : effects) { // also of what was here in earlier spins
            // Switching off first makes an effect that is already active start again from the
            // beginning.
            effect->SetActive(false);
            effect->SetActive(isReplaced && symbol == _shown);
            SetImageEnabled(!isReplaced);
        }
    }
}

Animator* PuzzleSymbolBase::GetWinAnimator() const {
    const auto effects = _winEffects.find(_shown);
    const bool hasEffect = effects != _winEffects.end() && !effects->second.empty();
    // The first effect is the one from winEffect3D if that could be made, else the one from
    // winEffect.
    return hasEffect ? effects->second.front()->GetBelow<Animator>() : nullptr;
}

// The win leads to a bonus game.
Step PuzzleSymbolBase::PlayRespinEffects() {
    // The win effect, already started by ShowWin, gets its time, then the start effect, and at
    // last the hint stays on.
    co_await Seconds(Data().strongSpecialWinDelay);
    ShowStrongSpecialStartEventEffect();
    co_await Seconds(Data().strongSpecialStartDelay);
    ShowStrongSpecialHintEffect();
}

void PuzzleSymbolBase::HideWin() {
    // Otherwise the waiting steps would show the start or hint effect after the win is gone.
    _respinEffects.Stop();
    _winJump.Complete();
    ShowWinEffect(false);
    if (!MachineController::Instance().CoreMachine()->ShouldRespin())
        HideStrongSpecialEffect(); // else it stays for the bonus game
}

void PuzzleSymbolBase::StartWinNotMatchEffect() {
    const std::vector<float>& dark = Settings().DarkSymbolColors;
    // Turns a share from 0 to 1 into a byte: 0.5 becomes 128. A list with fewer than four shares
    // gives a half-bright gray instead.
    const auto part = [&](int i) { return static_cast<std::uint8_t>(std::lround(255 * dark[i])); };
    _image->color = dark.size() < 4 ? Color{128, 128, 128, 255} : Color{part(0), part(1), part(2), part(3)};
}

void PuzzleSymbolBase::EndWinNotMatchEffect() {
    _image->color = {};
}

void PuzzleSymbolBase::StartRewindAnimation() {
    if (!_rewindAnimation.empty())
        PlayAnimation(_rewindAnimation, "Rewind");
}

void PuzzleSymbolBase::StartBonuswildAnimation() {
    if (Settings().BonusWildAnimation.empty())
        return;
    HideStrongSpecialEffect(); // it is the picture that shakes
    // Must be set before the clip plays, as the handler in PlayAnimation reads it when the clip
    // ends.
    _isBonuswildPlaying = true;
    PlayAnimation(Settings().BonusWildAnimation, "BonusWild");
    AudioManager::PlaySound(AudioType::WildShake);
}

void PuzzleSymbolBase::StopBonuswildAnimation() {
    // Only clears the flag: the animator runs on until its clip next ends, so the picture does not
    // stop halfway.
    _isBonuswildPlaying = false;
}

void PuzzleSymbolBase::PlayAnimation(const std::string& file, const std::string& clip) {
    Node& picture = _image->GetNode();
    Animator* animator = picture.Get<Animator>();
    if (!animator) {
        animator = picture.Add<Animator>();
        // Added only together with the animator; adding it with each clip would pile up handlers.
        // It switches the animator off at the end of a clip unless the bonus wild animation is to
        // go on.
        animator->onEnd.Add(this, [this, animator](const std::string&) {
            if (!_isBonuswildPlaying)
                animator->SetEnabled(false);
        });
    }
    animator->SetFile("Effect/Anim/" + file + ".anim.json");
    animator->SetEnabled(true);
    animator->Play(clip);
}

// Upright again, before an effect takes the place of the picture.
void PuzzleSymbolBase::EndAnimation() {
    // Jumps over the rest of the clip: a quarter into one of 2 seconds, it advances by 1.5.
    if (Animator* animator = _image->GetNode().Get<Animator>(); animator && animator->IsLive())
        animator->Advance((1 - animator->Progress()) * animator->Length());
}

void PuzzleSymbolBase::PlayStrongEffect(const std::string& state, const std::string& sound) {
    if (!_strongEffect && HasStrongSpecialEffect())
        _strongEffect = AddEffect(Data().strongSpecialEffect);
    // Symbols without a strong effect leave here, before the picture is hidden or a sound is
    // played, so callers need not ask first.
    if (!_strongEffect)
        return;
    SetImageEnabled(false);
    _strongEffect->SetActive(true);
    if (Animator* animator = _strongEffect->GetBelow<Animator>(); animator && !state.empty())
        animator->Play(state);
    const AudioType type = sound.empty() ? AudioType::None : TypeUtility::GetEnumFromString<AudioType>(sound);
    // Several symbols may show the same effect together; the sound then plays once.
    if (!AudioManager::IsPlayingSound(type))
        AudioManager::PlaySound(type);
}

// Symbols without a strong effect use their win effect as the hint.
void PuzzleSymbolBase::ShowStrongSpecialHintEffect() {
    if (HasStrongSpecialEffect())
        PlayStrongEffect(Data().strongSpecialHintEffect, Data().strongSpecialHintSound);
    else
        ShowWinEffect(true);
}

void PuzzleSymbolBase::HideStrongSpecialHintEffect() {
    // A strong effect stays on until HideStrongSpecialEffect, since other effects may follow the
    // hint in the same node.
    if (!HasStrongSpecialEffect())
        ShowWinEffect(false);
}

void PuzzleSymbolBase::HideStrongSpecialEffect() {
    if (!_strongEffect)
        return;
    _strongEffect->SetActive(false);
    SetImageEnabled(true);
}

void PuzzleSymbolBase::ShowStrongSpecialWinEffect() {
    PlayStrongEffect(Data().strongSpecialWinEffect, Data().strongSpecialWinSound);
}

void PuzzleSymbolBase::ShowStrongSpecialStartEventEffect() {
    PlayStrongEffect(Data().strongSpecialStartEffect, Data().strongSpecialStartSound);
}

float PuzzleSymbolBase::GetHideStrongSpecialEffectDelayTime(SymbolAnimStateType state) const {
    // The state does not matter here: plain symbols have just the one effect.
    if (!HasStrongSpecialEffect())
        return kPlainHintSeconds;
    switch (state) {
    case SymbolAnimStateType::Hint:
        return Data().strongSpecialHintDelay;
    case SymbolAnimStateType::Win:
        return Data().strongSpecialWinDelay;
    case SymbolAnimStateType::StartEvent:
        return Data().strongSpecialStartDelay;
    }
    return 0;
}

void PuzzleSymbolBase::Switch(const CoreSymbol& target, const std::string& clip) {
    SwitchSymbol(target);
    // After the switch, so that the effect is that of the new symbol.
    ShowWinEffect(true);
    // One name serves as both the file and the clip in it.
    if (!clip.empty())
        PlayAnimation(clip, clip);
}

void PuzzleSymbolBase::SwitchSymbolByName(const std::string& name) {
    // Its own name is accepted even if the list lacks it, which brings the strip's symbol back;
    // other unlisted names change nothing.
    if (name != Data().name && !ListUtility::Contains(Data().switchSymbolNames, name))
        return;
    // Takes down the old symbol's effect and brings back the picture that the next step replaces.
    ShowWinEffect(false);
    ShowPicture(GetSymbolData(name));
    if (Settings().SwitchBeforeFreeSpin)
        StopBonuswildAnimation();
}
