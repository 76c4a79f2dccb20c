#pragma once
#include "engine/core/Component.h"

namespace engine {
class Image;
class Text;
} // namespace engine

// How many cards of a group the player has.
class ZvsGroupProgressBar : public engine::Component {
    COMPONENT(ZvsGroupProgressBar, engine::Component)
public:
    void UpdateView(int groupId);

private:
    engine::Ref<engine::Text> _collectNumText;
    engine::Ref<engine::Image> _collectSlideImage;
};
