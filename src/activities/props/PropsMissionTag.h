#pragma once
#include "engine/core/Component.h"

namespace engine {
class Image;
class Text;
} // namespace engine

class PropsActivityController;
class SimpleCountDown;

// The day's mission, in the windows of an event. It leads to its own.
class PropsMissionTag : public engine::Component {
    COMPONENT(PropsMissionTag, engine::Component)
public:
    void UpdateView(PropsActivityController& controller);
    void OpenMissionView();

private:
    PropsActivityController* _controller = nullptr; // there from the first view on
    engine::Ref<SimpleCountDown> _missionCountDown;
    engine::Ref<engine::Image> _missionProgressBarImg;
    engine::Ref<engine::Text> _missionProgressText, _missionIndexText, _missionDescriptionText;
    engine::Ref<engine::Node> _barLight;          // at the end of the progress, below the bar's node
    engine::Ref<engine::Node> _greyBar, _glowing; // collected, complete
};
