#pragma once
#include "tables/MissionFreshType.h"
#include "ui/windows/SimpleTipView.h"

#include <array>
#include <string>
#include <vector>

namespace engine {
class Animator;
class Image;
class Text;
} // namespace engine

class Mission;
class PassMissionPopView;
class PassTipBubbleItem;
class SimpleCountDown;
struct ActivityStateChangeEvent;

// A mission of the season in one row.
class MiniPassMissionItem : public engine::Component {
    COMPONENT(MiniPassMissionItem, engine::Component)
public:
    virtual void ResetMission(Mission* mission); // null hides the row
    const Mission* GetMission() const { return _mission; }

    void ResetSlider();
    void PlayHighlightAnim();
    engine::Step PlayProgressAnimation(float delay); // up to where the mission is
    engine::Step ChangeToNewMission(engine::Ref<PassMissionPopView> view, engine::Ref<Mission> mission);

protected:
    engine::Ref<Mission> _mission;

private:
    void RefreshProgress();

    engine::Ref<engine::Text> progressText, descriptionText;
    engine::Ref<engine::Image> slider;
    engine::Ref<engine::Node> scoreRoot; // where its score starts to fly
    engine::Ref<engine::Animator> itemAnimator;
};

// The same with more room: its score, and a badge by its place.
class PassMissionItem : public MiniPassMissionItem {
    COMPONENT(PassMissionItem, MiniPassMissionItem)
public:
    void ResetMission(Mission* mission) override;
    void ShowPlace(int index);

private:
    engine::Ref<engine::Text> scoreText;
    engine::Ref<engine::Image> indexImage;
    std::vector<std::string> indexSpriteArray;
};

// What the panel below unfolds.
class PassMissionPopContent : public engine::Component {
    COMPONENT(PassMissionPopContent, engine::Component)
public:
    void OnFrame() override;

    void Toggle(bool show, bool isForced = false); // what is forced stays for its time
    bool IsShown() const { return _isShown; }
    void ShowLonger();
    bool IsExpanded() const { return _isExpanded; }

private:
    void OnExpandFinish() { _isExpanded = true; }
    void OnClose(); // its clip has taken it away

    std::string clip; // of the animator beside it, without _Open and _Close
    bool _isShown = false, _isForced = false, _isExpanded = false;
    double _time = 0; // seconds for which it still shows
};

// The season's missions beside the reels: the rewards that wait, and at a touch more. While the reels turn
// it says that they count. A mission that is done hands its score over, and its row to the next one.
class PassMissionPopView : public SimpleTipView {
    COMPONENT(PassMissionPopView, SimpleTipView)
public:
    void OnFrame() override;

    void CommonOnClick();
    void GoToMissionViewOnClick();
    engine::Step PlayScoreFly(engine::Vec2 from);

private:
    void OnInit() override;
    void OnActivityChange(const ActivityStateChangeEvent& event);
    void OnSpinStateChanged(bool isLocked);
    void ShowOnly(PassMissionPopContent* content, bool show); // null: none
    void RefreshMissions();
    void RefreshRewards();
    void CheckMission();
    engine::Step SwapMission(engine::Ref<MiniPassMissionItem> row, engine::Ref<Mission> next);

    MissionFreshType missionType = MissionFreshType::Pass; // whose missions it lists
    engine::Ref<PassMissionPopContent> detailContent, completeContent, spinningContent;
    engine::Ref<engine::Animator> commonContent; // the body
    std::vector<engine::Ref<MiniPassMissionItem>> missionItemArray;
    engine::Ref<PassTipBubbleItem> tipBubbleItem;
    engine::Ref<SimpleCountDown> timeText;
    engine::Ref<engine::Node> goToQuestMissionButton, collectButton, redPointObject, flyScoreObject;
    engine::Ref<engine::Text> redPointText;
    float flySpeed = 100; // units a second
    bool _isLock = false; // the reels turn
    engine::StepHandle _swap;
};
