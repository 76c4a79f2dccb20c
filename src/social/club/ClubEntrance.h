#pragma once
#include "engine/core/Component.h"

namespace engine {
class Image;
class Text;
} // namespace engine

struct ClubStageChangeEvent;

// The way to the club in machines. It counts the spins that bring points.
class ClubEntrance : public engine::Component {
    COMPONENT(ClubEntrance, engine::Component)
public:
    void OnCreate() override { UpdateSpinProgress(); }
    void UpdateSpinProgress();
    void ShowAddPoints(int points); // for a moment
    void OnClick();

private:
    engine::Ref<engine::Image> _progressBar;
    engine::Ref<engine::Text> _progressText, _addPointsNumber;
};

// The way to the club in the lobby. A red dot shows that the player can check in. While the server's time
// isn't known it is grey, and says why.
class ClubEntranceLobby : public engine::Component {
    COMPONENT(ClubEntranceLobby, engine::Component)
public:
    void OnStart() override;
    void OnNormalClick();
    void OnDisableClick();

private:
    void OnStageChange(const ClubStageChangeEvent&) { Refresh(); }
    void Refresh();

    engine::Ref<engine::Node> NormalEntrance, DisableEntrance, RedDot;
    bool _showSyncTime = false; // the player has been told that the game is asking
};
