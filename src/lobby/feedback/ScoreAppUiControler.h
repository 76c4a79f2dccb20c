#pragma once
#include "ui/windows/PopUpWithExitButton.h"

namespace engine {
class Text;
} // namespace engine

class PanelCloser;

// Sends the player to the store's rating page, and pays him when he comes back.
class ScoreAppUiControler : public PopUpWithExitButton {
    COMPONENT(ScoreAppUiControler, PopUpWithExitButton)
public:
    void OnCreate() override;
    void Show() override;
    void JumpToStoreScorePage();

private:
    void SelfClose(const Callback<>& closed) override;
    void OnPause(bool isAway);

    engine::Ref<engine::Text> FreeCreditsCount;
    engine::Ref<PanelCloser> _panelCloser;
    engine::Ref<engine::Node> _panel;
    bool _pauseByMe = false; // the player has gone to the store
};
