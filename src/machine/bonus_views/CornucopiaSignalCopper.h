#pragma once
#include "engine/core/Geometry.h"
#include "machine/bonus_views/PuzzleTapChipChip.h"

namespace engine {
class Image;
} // namespace engine

// A copper that shows a jackpot when it is turned over. A ring in its colour tells that there are several.
class CornucopiaSignalCopper : public PuzzleTapChipChip {
    COMPONENT(CornucopiaSignalCopper, PuzzleTapChipChip)
public:
    void Reset() override;
    engine::Step Pour(engine::Vec2 from); // to its place on the reels
    void ShowJackpotRing(engine::Color color);
    void HideJackpotRing();

private:
    engine::Ref<engine::Image> _idleEffectRing;
};
