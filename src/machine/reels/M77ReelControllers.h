#pragma once
#include "machine/reels/ReelSymbolControllBase.h"

namespace engine {
class Animator;
} // namespace engine

// Neon light behind a reel that has come to rest with a wild: red for one that doubles, else blue.
class M77ReelBgController : public ReelBgControllerBase {
    COMPONENT(M77ReelBgController, ReelBgControllerBase)
public:
    void Init(const PuzzleReel& reel) override;
    void StartRoll(const std::shared_ptr<const CoreSpinResult>& result) override;
    void StopRoll() override;

private:
    engine::Ref<engine::Animator> ReelBgAnim;
};

// And what shines over the symbols at the same time.
class M77ReelSymbolController : public ReelSymbolControllBase {
    COMPONENT(M77ReelSymbolController, ReelSymbolControllBase)
public:
    void Init(const PuzzleReel& reel) override;
    void StartRoll(const std::shared_ptr<const CoreSpinResult>& result) override;
    void StopRoll() override;

private:
    engine::Ref<engine::Animator> ReelSymbolAnim;
};
