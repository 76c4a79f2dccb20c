#pragma once
#include "activities/props/PropsPopWindow.h"
#include "engine/core/Enum.h"

namespace engine {
class Animator;
class Button;
class Image;
class ScrollView;
class Text;
} // namespace engine

class PropsMissionTag;
class PropsPropTag;
class SimpleCountDown;

ENUM(PropsLevelCellViewState, Pass = -1, Doing, Locked)

// A level of the ladder.
class PropsLevelCellView : public engine::Component {
    COMPONENT(PropsLevelCellView, engine::Component)
public:
    void SetView(
        PropsLevelCellViewState newState,
        std::uint64_t levelReward,
        const std::string& diceText, // how many are left, while the level is played
        bool needTutorial);

    engine::Ref<engine::Button> playBtn; // seen while the level is played
    int level = 0;                       // within a cycle, from 0 on
    PropsLevelCellViewState state = PropsLevelCellViewState::Locked;

private:
    engine::Ref<engine::Text> _diceCountText, _levelRewardText;
    engine::Ref<engine::Node> _passObj, _doingObj, _lockedObj, _tutorialObj;
    engine::Ref<engine::Image> _backgroundImg, _iconImg;
    std::string _icon, _notDoingBg, _doingBg; // pictures
};

// The event's main window: the ladder of levels to the final prize. When a level is over and its tip has
// closed, the battery of the cycle fills by one part.
class PropsPrimaryView : public PropsPopWindow {
    COMPONENT(PropsPrimaryView, PropsPopWindow)
public:
    void Check(std::vector<std::string>& problems) override;
    void Show() override;
    void Hide() override;

    void OnPlayButtonClick();  // leads to the board, for which it makes way
    void OnCloseButtonClick(); // by a clip that ends in Close
    void OnInfoButtonClick();
    void OnInfoCloseButtonClick();

private:
    engine::Step HideMachines();
    void SetAllViews();
    void SetCellViews();
    void SetOthers();
    void AdjustChessToCenter();
    void OnBack();
    void PlayBatteryAnimation(int levelProgress);
    void StopBatteryAnimation();

    std::vector<engine::Ref<PropsLevelCellView>> _cellViews;
    std::string _diceText; // before their number
    engine::Ref<engine::Text> _ultimatePrizeText, _cycleText;
    engine::Ref<SimpleCountDown> _activityCountDown;
    engine::Ref<PropsMissionTag> _missionTag;
    engine::Ref<PropsPropTag> _propTag;
    engine::Ref<engine::Animator> _animator;
    engine::Ref<engine::ScrollView> _scroller;
    engine::Ref<engine::Node> _infoViewGob;
    engine::StepHandle _centring;

    std::vector<float> _batteryProgress; // how full it is after so many levels, from none to all
    engine::Ref<engine::Image> _batteryBar, _barForAnimation;
    engine::Ref<engine::Node> _batteryLight, _lightForAnimation;
    engine::Ref<engine::Node> _buttonDisabler; // with the battery that fills
    engine::StepHandle _filling;
};
