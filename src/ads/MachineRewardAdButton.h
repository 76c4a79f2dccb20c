#pragma once
#include "engine/core/Component.h"

namespace engine {
class Text;
} // namespace engine

// The icon of an offer for the next spin, with the time that it stays.
class MachineRewardAdButton : public engine::Component {
    COMPONENT(MachineRewardAdButton, engine::Component)
public:
    void OnStart() override;
    void OnFrame() override;
    void OnButtonClick();

private:
    engine::Ref<engine::Text> _timer;
};
