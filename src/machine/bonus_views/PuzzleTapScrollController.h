#pragma once
#include "machine/bonus_views/PickGameView.h"

namespace engine {
class Animator;
class Button;
} // namespace engine

struct TapScrollResult;

// Scrolls on a map. The player begins with a few picks; a scroll holds a prize, further picks with one, or
// doubles all.
class PuzzleTapScrollController : public PickGameView {
    COMPONENT(PuzzleTapScrollController, PickGameView)
public:
    engine::Step
    Play(CoreSmallGameBase* core, std::uint64_t bet, engine::Ref<PuzzleMachine> machine) override;

    void OnCreate() override;

    static std::string GetFace(const TapScrollResult& found); // the name of its picture

private:
    engine::Ref<engine::Animator> _doubleLogo;
    engine::Ref<engine::Button> _collectButton;
    bool _isCollected = false;
};
