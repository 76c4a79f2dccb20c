#pragma once
#include "machine/bonus_views/PuzzleTapBoxChar.h"

namespace engine {
class Image;
}

enum class TapChipChipState { Back, Front };

// A chip that lies face down until it is turned over, once in a game, or a scroll until it is opened. Its
// face tells the prize.
class PuzzleTapChipChip : public PuzzleTapBoxChar {
    COMPONENT(PuzzleTapChipChip, PuzzleTapBoxChar)
public:
    void Reset() override;
    void Open(float ratio) override;
    void Turn(const std::string& face, bool hasWon);
    bool CanClick() const override;

    void Flash();
    bool HasWon() const { return _hasWon; }
    const std::string& Faces() const { return _faces; }

private:
    engine::Ref<engine::Image> _frontObject;
    std::string _faces; // their pictures, without what they show
    TapChipChipState _state = TapChipChipState::Back;
    bool _hasWon = false;
};
