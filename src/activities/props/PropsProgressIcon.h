#pragma once
#include "engine/core/Component.h"

namespace engine {
class Image;
class Text;
} // namespace engine

class PropsActivity;

// In machines: how far the bar is, dice or balls, and the Booster. It leads to the board.
class PropsProgressIcon : public engine::Component {
    COMPONENT(PropsProgressIcon, engine::Component)
public:
    void UpdateView(const PropsActivity& activity);
    void OpenPrimaryView();

private:
    std::vector<engine::Ref<engine::Image>> _progressBarImgs;
    std::vector<engine::Ref<engine::Text>> _progressBarTexts, _diceTexts;
};
