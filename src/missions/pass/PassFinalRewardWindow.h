#pragma once
#include "ui/windows/SimpleTipView.h"

#include <cstdint>

namespace engine {
class Text;
} // namespace engine

// What the chest behind the last level holds, and whether it is the player's.
class PassFinalRewardWindow : public SimpleTipView {
    COMPONENT(PassFinalRewardWindow, SimpleTipView)
public:
    void ResetData(std::uint64_t credits, bool isLocked);

private:
    engine::Ref<engine::Text> rewardNumText;
    engine::Ref<engine::Node> lockObj;
};
