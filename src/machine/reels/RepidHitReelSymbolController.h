#pragma once
#include "machine/reels/ReelSymbolControllBase.h"

#include <vector>

namespace engine {
class Animator;
} // namespace engine

// The picture of a symbol that stays while its reel turns below, in flames.
class RepidHitReelSymbolMask : public engine::Component {
    COMPONENT(RepidHitReelSymbolMask, engine::Component)
public:
    void Show(SymbolType type, bool hasBorder, const std::string& clip);

private:
    engine::Ref<engine::Node> FireBorder;
    engine::Ref<engine::Node> Jackpot, JackpotRespin, JackpotBonus; // one of them shows
    engine::Ref<engine::Animator> _animator;                        // has a trigger for each clip
};

// Has one for each row of a reel.
class RepidHitReelSymbolController : public ReelSymbolControllBase {
    COMPONENT(RepidHitReelSymbolController, ReelSymbolControllBase)
public:
    void Init(const PuzzleReel& reel) override;
    void ShowReelSymbolEffect(int row, SymbolType type, bool hasBorder, const std::string& clip) override;
    void ResetReelSymbolEffect() override;

private:
    std::vector<engine::Ref<RepidHitReelSymbolMask>> _repidHitReelSymbolMasks; // from the lowest row
};
