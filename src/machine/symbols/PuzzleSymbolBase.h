#pragma once
#include "core/spin/CoreSymbol.h"
#include "engine/core/Component.h"
#include "framework/Callback.h"
#include "tables/AudioType.h"

#include <map>
#include <memory>
#include <string>
#include <vector>

namespace engine {
class Animator;
class Image;
class Node;
} // namespace engine

class CoreSpinResult;
class PuzzleReel;
class PuzzleSpinResultBase;

ENUM(SymbolAnimStateType, Hint, Win, StartEvent) // of a strong special effect

// One symbol on the strip of a reel. A reel makes one for each stop when its machine opens and shows those in
// its window. It is passive: reels, the round and the presentation of wins tell it what to do. Machines whose
// symbols do more have a class of their own on their symbol template.
class PuzzleSymbolBase : public engine::Component {
    COMPONENT(PuzzleSymbolBase, engine::Component)
public:
    virtual void Init(int stop, const CoreSymbol& symbol, PuzzleReel& reel);

    // A spin, in its order. Reels call all their symbols, except for Fresh: it tells one that it comes into
    // the window, and whether the reel is already bringing in its last rows.
    virtual void SetResult(
        int reelIndex,
        std::shared_ptr<const CoreSpinResult> result,
        std::shared_ptr<const PuzzleSpinResultBase> viewResult);
    virtual void StartRoll();
    virtual void StartHype() {}
    virtual void EndHype() {}
    virtual void Fresh(const CoreSymbol& symbol, int reelIndex, bool shouldHalt);
    virtual void BonusEmphasize(int reelIndex); // every reel so far shows a bonus symbol
    virtual void StopRoll(int /*reelIndex*/) { _isReelRolling = false; }
    virtual void AllReelStop();

    // Bonus games that turn the machine's own reels.
    virtual void StateIn(SmallGameState) {}
    virtual void BeforeStartSpin(SmallGameState) {}
    virtual void Settle(SmallGameState) {}
    virtual void StateOut(SmallGameState) {}

    virtual bool IsPlayingAnimation() const { return false; } // a reel that does so has not stopped yet

    // Wins.
    virtual void ShowWin(WinType type, bool shouldRespin);
    virtual void HideWin();
    virtual void StartWinNotMatchEffect(); // others have won
    virtual void EndWinNotMatchEffect();

    virtual void ChangeBlurEffect(bool isBlurred);
    virtual void ChangeHypeEffect(bool isShown); // dark, while later reels may still complete a win

    // Shows another in its place until the reel turns: one of those that its row in the Symbol sheet names.
    virtual void Switch(const CoreSymbol& target, const std::string& clip); // with its win effect
    virtual void SwitchSymbol(const CoreSymbol& target) { SwitchSymbolByName(target.Data->name); }
    void SwitchSymbolByName(const std::string& name);

    // Animations of the picture, on machines that name them.
    virtual void StartRewindAnimation();    // the reels will turn back to it
    virtual void StartBonuswildAnimation(); // until the next reel has halted
    virtual void StopBonuswildAnimation();  // at the end of the clip

    // Symbols with a strong special effect play it in place of their picture.
    bool HasStrongSpecialEffect() const { return Data().hasStrongSpecialEffect; }
    virtual void ShowStrongSpecialHintEffect(); // more of them would win something big
    virtual void HideStrongSpecialHintEffect();
    virtual void HideStrongSpecialEffect();
    virtual void ShowStrongSpecialWinEffect();
    virtual void ShowStrongSpecialStartEventEffect(); // the win has started a bonus game
    virtual float GetHideStrongSpecialEffectDelayTime(SymbolAnimStateType state) const; // seconds
    virtual void ShowSpecialRollEffect(bool /*isShown*/) {}

    int Offset = 0;                    // row in the window, 0 in the middle, 1 above it
    Callback<> AddHandler, PopHandler; // called once, when it comes into the window and when it leaves
    const CoreSymbol& Symbol() const { return _coreSymbol; } // the one that it was made for
    bool IsMidSymbol() const;
    bool IsAreaSymbol() const; // in one of the three rows that players see

    // One of those that volatile stops turn into, to pass by: no draw of the machine's own.
    static const SymbolData& RollPassingSymbol();

protected:
    virtual void SetImageEnabled(bool value);
    void PlayAnimation(const std::string& file, const std::string& clip); // of its picture
    void EndAnimation();
    void ShowWinEffect(bool isShown);         // in place of the picture, from the beginning
    engine::Animator* GetWinAnimator() const; // of that effect; null if it has none
    engine::Node* BonusBetEffect(); // what it shows besides wins, hidden at first; null if its row names none
    void HideBonusBetEffect();      // and the picture is back
    const SymbolData& ShownSymbol() const { return *_shown; } // usually its own
    void ShowPicture(const SymbolData& symbol);

    PuzzleReel* _reel = nullptr;
    int _reelIndex = 0, _symbolIndex = 0; // from 0; its stop on the strip
    CoreSymbol _coreSymbol;
    std::shared_ptr<const CoreSpinResult> _coreSpinResult;
    std::shared_ptr<const PuzzleSpinResultBase> _puzzleSpinResult; // null in ordinary spins
    bool _isReelRolling = false;

    engine::Ref<engine::Image> _image, _blurImage, _hypeBlurImage;
    engine::Ref<engine::Node> _effectParent;                    // optional; the symbol itself without it
    engine::Ref<engine::Node> _hypeDarkBack, _hypeSymbolEffect; // optional

private:
    engine::Node* AddEffect(const std::string& name);
    void Jump();
    engine::Step GrowAndShrink();
    engine::Step PlayRespinEffects();
    void PlayStrongEffect(const std::string& state, const std::string& sound);

    const SymbolData& Data() const { return *_coreSymbol.Data; }
    bool IsBlank() const { return _shown->symbolType == SymbolType::Blank; }

    const SymbolData* _shown = nullptr;
    std::map<const SymbolData*, std::vector<engine::Node*>> _winEffects; // of symbols that have won here
    std::map<const SymbolData*, engine::Node*> _bonusBetEffects;         // of those that were shown here
    engine::Node* _strongEffect = nullptr;                               // made when it is first shown
    engine::StepHandle _winJump, _respinEffects;
    std::string _rewindAnimation; // empty if it has none
    bool _isBonuswildPlaying = false;
};
