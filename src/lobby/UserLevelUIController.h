#pragma once
#include "engine/core/Component.h"

namespace engine {
class Text;
}

class ImageBar;

// The player's level, and how far it is to the next one. The bar follows new experience.
class UserLevelUIController : public engine::Component {
    COMPONENT(UserLevelUIController, engine::Component)
public:
    void OnStart() override;
    void OnFrame() override;

private:
    engine::Ref<ImageBar> Ibar;
    engine::Ref<engine::Text> LevelText, ExpText;
    float XPBarAddSpeed = 1; // levels a second

    float _upupNum = 0; // experience that the bar shows
};
