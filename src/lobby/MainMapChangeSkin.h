#pragma once
#include "engine/core/Component.h"

#include <vector>

namespace engine {
class Image;
}

struct ClubStageChangeEvent;

// Turns the lobby's bars gold while the player's club has a stage.
class MainMapChangeSkin : public engine::Component {
    COMPONENT(MainMapChangeSkin, engine::Component)
public:
    void OnStart() override;
    void SetMainMapSkin(bool inClub);

private:
    void Refresh();
    void OnClubStageChange(const ClubStageChangeEvent& event);

    std::vector<engine::Ref<engine::Image>> _images; // whose pictures have a golden twin, NAME_gold
};
