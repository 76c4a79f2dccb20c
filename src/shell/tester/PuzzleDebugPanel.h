#pragma once
#include "engine/core/Component.h"

#include <cstdint>

namespace engine {
class Text;
} // namespace engine

class CoreSpinResult;
struct PuzzleConfigUpdateEvent;

// Tells testers, over the open machine, what its last spin was, how return-to-player control sees the player,
// and how the reels move.
class PuzzleDebugPanel : public engine::Component {
    COMPONENT(PuzzleDebugPanel, engine::Component)
public:
    static void Toggle(); // the first call makes it; nothing without a machine

    void OnCreate() override;
    void Close();

private:
    void OnSpin();
    void OnConfigUpdate(const PuzzleConfigUpdateEvent&) { RefreshSpinParam(); }
    void Refresh(const CoreSpinResult* result); // null before the first spin
    void RefreshSpinParam();
    void RefreshRTPByBet(std::uint64_t bet);

    engine::Ref<engine::Text> _spinText, _spinParamText, _rtpText;
};
