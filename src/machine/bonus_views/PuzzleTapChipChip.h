#pragma once
#include "machine/bonus_views/PuzzleTapBoxChar.h"

namespace engine {
class Image;
}

// A chip that lies face down until it is turned over, once in a game, or a scroll until it is opened. Its
// face tells the prize.
class PuzzleTapChipChip : public PuzzleTapBoxChar {
    COMPONENT(PuzzleTapChipChip, PuzzleTapBoxChar)
public:
    void Reset() override;
    void Open(float ratio) override;
    void Turn(const std::string& face, bool hasWon);

    void Flash();
    bool HasWon() const { return _hasWon; }
    const std::string& Faces() const { return _faces; }

private:
    engine::Ref<engine::Image> _frontObject;
    std::string _faces; // their pictures, without what they show
    bool _hasWon = false;
};
