#pragma once
#include "activities/props/PropsPopWindow.h"

namespace engine {
class Image;
class Text;
} // namespace engine

class PropsMissionTag;
class PropsPropTag;
class SimpleCountDown;

// The day's mission with its reward, which the button collects when it is complete. Else it leads to the
// board.
class PropsMissionView : public PropsPopWindow {
    COMPONENT(PropsMissionView, PropsPopWindow)
public:
    void Show() override;
    void OnButtonClick();

private:
    void UpdateViews();

    engine::Ref<PropsMissionTag> _missionTag;
    engine::Ref<PropsPropTag> _propTag;
    engine::Ref<engine::Image> _rewardIconImg;
    std::vector<std::string> _rewardIconSprites;                             // by the mission's id
    engine::Ref<engine::Text> _missionRewardCreditsText, _missionRewardText; // the second for all others
    engine::Ref<engine::Text> _buttonText;
    std::string _playText; // of the button as long as there is nothing to collect
    engine::Ref<engine::Node> _missionCompleted, _finalMissionCompleted;
    engine::Ref<SimpleCountDown> _notFinalMissionCompleted; // until the next mission
};
