#pragma once
#include "ui/windows/PopUpWithExitButton.h"

namespace engine {
class Button;
class Text;
} // namespace engine

// The window of an offer for the next spin.
class MachineRewardAdUiController : public PopUpWithExitButton {
    COMPONENT(MachineRewardAdUiController, PopUpWithExitButton)
public:
    void Show() override;
    void Hide() override { Leave(/*isForGood=*/true); }
    void OnFrame() override;
    void OnWatchVideo();

private:
    engine::Ref<engine::Button> _watchVideoButton;
    engine::Ref<engine::Text> _watchLabel, _content, _nextSpinText, _worth, _timer;
    std::string _contentKey; // of its text
};
