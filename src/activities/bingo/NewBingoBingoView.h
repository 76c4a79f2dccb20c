#pragma once
#include "activities/bingo/rules/NewBingoActivity.h"
#include "activities/props/PropsActivityController.h"

namespace engine {
class Button;
class Text;
} // namespace engine

class NewBingoBallMachine;
class NewBingoBallQueue;
class NewBingoBook;
class NewBingoMap;
class PropsMissionTag;
class PropsPropTag;

// Where bingo is played, ball by ball. While a ball rolls and as long as a finished card shows, the record is
// further than the screen, which changes with the roll's result alone.
class NewBingoBingoView : public PropsPopWindow {
    COMPONENT(NewBingoBingoView, PropsPopWindow)
public:
    void Show() override;
    void Hide() override;
    void OnPlayButtonClick();

private:
    void UpdateUserDataViews();
    void UpdateBingoViews();
    void UpdateSmallGameViews();
    void OnPropStateChange(PropType type, PropStateChangeType change, int seconds);
    void SetButtonsInteracable(bool interactable);

    engine::Step ShowRoll();
    engine::Step ShowSmallLevelTips();
    void ShowFinishedPattern();

    engine::Ref<PropsPropTag> _propTag;
    engine::Ref<PropsMissionTag> _missionTag;
    engine::Ref<NewBingoBook> _book;
    engine::Ref<NewBingoMap> _map;
    engine::Ref<NewBingoBallQueue> _ballQueue;
    engine::Ref<NewBingoBallMachine> _machine;
    engine::Ref<engine::Text> _finalPrizeText, _levelText, _levelTagText, _smallLevelTipsText;
    engine::Ref<engine::Node> _smallLevelTipsGob, _passSmallLevelGob;
    std::vector<engine::Ref<engine::Button>> _inactiveButtons; // while a ball rolls

    engine::Ref<NewBingoActivity> _activity;
    NewBingoRollBallsResult _roll;
    bool _isRolling = false; // until the next card shows
    bool _canLeave = true;
    std::vector<PropsReward> _tips; // that a finished card has held up, for the end of the next roll
    engine::StepHandle _smallLevelTips;
};
