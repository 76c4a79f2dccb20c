#pragma once
#include "core/spin/CoreDefine.h"
#include "engine/core/Component.h"
#include "engine/core/Event.h"

#include <vector>

class NumberTickHandler;
class PuzzleMachine;
class SpecialWinEffect;
enum class SpinMode;

// The banners of big wins, one for each kind. A banner counts, has the music to itself, and then goes at a
// touch or with the next spin.
class SpecialWinBanners : public engine::Component {
    COMPONENT(SpecialWinBanners, engine::Component)
public:
    void Init(PuzzleMachine& machine);
    void Show(WinType type); // with what the round has won
    void Hide();
    void OnTouch();           // closes one that has counted, and lets auto spin go on
    void OnClickQuitEffect(); // the player has seen enough
    void OnFrame() override;

    bool IsShown() const;
    SpinMode PreSpinMode() const { return _preSpinMode; } // in which the last banner came, or went

    engine::Event<> Closed; // by the player

    engine::Ref<engine::Node> upperWinEffect; // above the reels; a machine's own bar may bring another

private:
    void OnShareFinished(bool hasShared);
    void StartNumber();
    engine::Step TryPlayDoubleSpecialWinAnim(std::uint64_t win, float delay);
    void TickTweenerOverCallback(NumberTickHandler& number);
    void PauseMusic();
    void Decorate(bool isShown);
    void Remove();

    std::vector<engine::Ref<SpecialWinEffect>> _banners;

    PuzzleMachine* _machine = nullptr;
    engine::Ref<SpecialWinEffect> _currentEffect;
    bool _canTouchToCancelEffect = false; // once it has counted
    SpinMode _preSpinMode{};
    engine::StepHandle _waitToPlayBGM, _doubling;
};
