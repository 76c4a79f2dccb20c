#pragma once
#include "core/spin/CoreDefine.h"
#include "engine/animation/Curve.h"
#include "engine/core/Component.h"
#include "engine/core/Geometry.h"
#include "machine/reels/PuzzleMoveUtility.h"
#include "utility/Deque.h"

#include <functional>
#include <memory>
#include <string>
#include <vector>

namespace engine {
class Node;
} // namespace engine

class CoreSpinResult;
class PuzzleMachine;
class PuzzleReelEffects;
class PuzzleSpinResultBase;
class PuzzleSymbolBase;
class ReelBgControllerBase;
class ReelSymbolControllBase;
class SingleReel;
enum class SymbolType;

// One reel of a machine. It has a symbol for each stop of its strip and shows a window of them, some rows
// more than can be seen. The spin engine has decided where it halts; the reel turns until it is time, and
// lands there exactly. What it shows meanwhile leaves out the symbols of the landing, so that they don't
// flash past. Reels that bonus games put beside those of the machine derive from it.
class PuzzleReel : public engine::Component {
    COMPONENT(PuzzleReel, engine::Component)
public:
    using ReelHaltCallback = std::function<void(PuzzleReel&)>;

    virtual void Init(PuzzleMachine& machine, const SingleReel& reel);

    // All reels of a machine take the result, also those that stay as they are.
    void SetResult(
        const std::shared_ptr<const CoreSpinResult>& result,
        const std::shared_ptr<const PuzzleSpinResultBase>& viewResult);
    void Spin(int haltIndex, SpinDirection direction, float stopTime, ReelHaltCallback onHalt);
    void SetShouldHalt();                     // as soon as the reels before it have landed or begin to
    void AllReelStop();                       // the last reel has halted
    void Settle(SmallGameState state);        // a bonus game that has turned it is over
    engine::Step SlideToNeighbor(int offset); // that row, 1 or -1, moves into the middle

    bool IsSpinning() const { return _spin != nullptr; }
    bool IsReelStop() const; // and no symbol is still moving
    bool IsHyping() const;   // turns faster, to keep the player in suspense
    void StartHypeHighlightEffect();
    void EndHypeHighlightEffect();
    void StartSmoothSlowDownffect(); // so that the player can follow each symbol

    int ReelIndex() const { return _reelIndex; }
    bool IsSubordinateReel4() const; // the narrow one beside three others
    int GetCurrentStopIndex() const; // the stop in the middle row
    PuzzleSymbolBase& GetPuzzleSymbol(int stop) const { return *_allSymbolList[RoundStopIndex(stop)]; }
    PuzzleSymbolBase& GetOffsetMidAreaSymbol(int offset) const; // 1 is the row above the middle
    // Where a row rests, in the space of another node. It has no other place in any line or light.
    engine::Vec2 GetRowPosition(int offset, const engine::Node& space) const;
    int GetMaxVisibleSymbolOffset() const { return IsSubordinateReel4() ? 1 : 2; }
    const std::vector<PuzzleSymbolBase*>& AllSymbolList() const { return _allSymbolList; }
    PuzzleReelEffects& Effects() const;

    void AddDecoration(ReelBgControllerBase& decoration); // it hears of the spins from now on
    // What the machine has over the symbols, if it has anything; 0 is the middle row.
    void ShowReelSymbolEffect(int row, SymbolType type, bool hasBorder, const std::string& clip);
    void ResetReelSymbolEffect();

    // Machines with a dynamic effect switch this off while it plays: no reel lands before it is over.
    bool IsDynamicEffectEnd = true;

protected:
    // What other reels do in their own way.
    virtual void InitAllSymbolList();    // makes its symbols
    virtual int AreaSymbolCount() const; // rows in the window
    virtual void InitActiveSymbolList(); // fills it
    virtual void PlaceSymbols();
    virtual int GetNextStopIndexForArea(SpinDirection direction); // what comes into it next
    virtual bool IsPreviousReelHaltOrReadyToHalt() const;         // else it has to wait
    virtual void SpinToLastSymbolCallback();                      // it begins to land
    virtual void StopAllSymbol();                                 // it has landed

    void InitSingleSymbol(int stop, const std::string& asset); // the next one of all

    // Without a spin: on by a distance, or until it rests that far from its rows. Up is above 0.
    void Turn(float distance);
    engine::Step Slide(float to, float seconds, engine::Ease ease = engine::Ease::Linear);

    void SlowDown(); // a spin, until one can follow each symbol

    // At the edge where symbols come in as the others move that way: the lowest row if they move up.
    void AddAreaSymbol(int stop, SpinDirection direction);
    void ReplaceAreaSymbol(int stop, SpinDirection direction); // and one leaves at the other edge
    int RoundStopIndex(int stop) const;

    engine::Ref<engine::Node> _symbolParent;
    float _rowDistance = 208; // between two rows

    const SingleReel* _coreReel = nullptr;
    std::vector<PuzzleSymbolBase*> _allSymbolList; // by stop; other reels may have more of a kind
    Deque<PuzzleSymbolBase*> _areaSymbolList;      // the window, from its lowest row
    float _shift = 0;                              // of the window against its place of rest, upwards

private:
    // A spin that is under way.
    struct ReelSpinParam {
        int haltIndex;
        int replaceIndex; // the first of the landing to come into the window
        SpinDirection direction;
        ReelHaltCallback onHalt;
        PuzzleMoveUtility motion;
        std::vector<int> avoidStopIndexes = {}; // all of the landing
        bool shouldHalt = false;
        bool isReplaced = false;
        bool isHyping = false;
        bool isSlowing = false;
        float slowRatio = 1; // of the normal speed
        int totalSpinnedStops = 0;
    };

    void InitCutArea();
    void InitReelSymbolParent();
    bool IsSlideReel() const; // a stack of wilds on it sweeps through the window before it comes to rest

    engine::Step PlaySpin();
    void NormalMove();
    void StepSingleAreaSymbol();
    void CheckSetSpinStage();
    int GetNextStopIndex(int natural);
    bool CanReplaceSymbolIndex(int natural, int candidate) const;
    int GetNeighborStopIndexOutsideAvoidList(int natural) const;
    bool IsReadyToHalt() const;
    bool IsHaltOrReadyToHalt() const;
    bool ShouldHalt() const;
    engine::Step Land();
    int CountSlidingWilds() const;
    void ShowSideReels(bool isShown);
    engine::Step SweepWilds(int count);
    void DoHalt();

    void ChangeBlurEffect(bool isBlurred);
    int Direction() const { return static_cast<int>(_spin->direction); }
    int EnteringStop(SpinDirection direction) const; // at the edge where symbols come in

    engine::Ref<PuzzleReelEffects> _effects;
    std::vector<ReelBgControllerBase*> _decorations;
    ReelSymbolControllBase* _reelSymbolControll = nullptr; // one of them; null on most machines

    PuzzleMachine* _machine = nullptr;
    int _reelIndex = 0;               // from 0
    std::vector<int> _preReelIndexes; // reels that halt before this one

    std::unique_ptr<ReelSpinParam> _spin; // null while it stands
    std::shared_ptr<const CoreSpinResult> _result;
    engine::StepHandle _stopTimer;
};
