#pragma once
#include "missions/window/PassTipBubbleItem.h"
#include "tables/MissionFreshType.h"
#include "ui/windows/PopUpWithExitButton.h"

#include <string>
#include <vector>

namespace engine {
class Animator;
class Text;
} // namespace engine

class MissionPassContent;
class PassGuide;
class SimpleCountDown;
struct ActivityStateChangeEvent;
struct NewMissionTargetData;

// Leads to the missions of the day or of the week. It tells when they end, and that a reward waits there.
class MissionTabButton : public engine::Component {
    COMPONENT(MissionTabButton, engine::Component)
public:
    void OnCreate() override;
    void OnEnable() override { Refresh(); }

    void ShowSelected(::MissionFreshType type); // whether it is this one

private:
    template <class Event>
    void OnChange(const Event&) {
        Refresh();
    }
    void Refresh();

    ::MissionFreshType MissionFreshType{};
    std::string title;
    engine::Ref<engine::Text> titleText;
    engine::Ref<SimpleCountDown> CountDownObject;
    engine::Ref<engine::Node> redPointObject, pressBgImage, unpressBgImage;
};

// The rules, a page at a time.
class MissionRuleView : public engine::Component {
    COMPONENT(MissionRuleView, engine::Component)
public:
    void ShowRule();
    void OnSwitchButtonClick(int pageChange);

private:
    void UpdateView();

    std::vector<engine::Ref<engine::Node>> RuleNodes;
    engine::Ref<engine::Node> LeftButton, RightButton;
    int _index = 0;
};

// Says why a touch does nothing, until it is touched itself.
class MissionPopTip : public engine::Component {
    COMPONENT(MissionPopTip, engine::Component)
public:
    void ShowTip(const std::string& tip);
    void Close();

private:
    engine::Ref<engine::Text> tipText;
};

// Tells for a while what a target brings.
class RewardBubbleItem : public PassTipBubbleItem {
    COMPONENT(RewardBubbleItem, PassTipBubbleItem)
public:
    void Reset(const NewMissionTargetData& target, bool expansive, bool isLimited, engine::Vec2 position);

private:
    engine::Ref<engine::Text> captionText, rewardText;
    engine::Ref<engine::Animator> anim;
};

// The window with the missions of the day or of the week, and beside them the rewards of the season.
class MissionView : public PopUpWithExitButton {
    COMPONENT(MissionView, PopUpWithExitButton)
public:
    void OnCreate() override;
    void Open() override { OpenNow(); }
    void Show() override;
    void Hide() override { Leave(/*isForGood=*/true); }

    void SwitchToContent(MissionFreshType type); // that of the season leaves the missions as they are
    void OnTabClick(int tab);
    void OnInfoClick() { ShowRules(true); }
    void OnCloseClick(); // the rules, if they are shown

    bool ShowsSeason() const;
    MissionPassContent& PassContent() const;

    void ShowRewardBubble(
        const NewMissionTargetData& target, bool expansive, bool isLimited, engine::Vec2 position);
    void HideRewardBubble();

    void DisableClick(); // while something is moving that must not be disturbed
    void EnableClick();
    void BlackIn(); // darkens all but the season
    void BlackOut();

private:
    void OnActivityChange(const ActivityStateChangeEvent&) { ShowSeason(); }
    void ShowSeason();
    void ManagerClose(const Callback<bool>& end) override;
    void ShowRules(bool show);

    engine::Ref<engine::Node> dailyContent, weeklyContent, passContent;
    engine::Ref<engine::Text> titleText;
    std::vector<std::string> Titles; // by type
    std::vector<engine::Ref<MissionTabButton>> MissionTabButtons;
    engine::Ref<MissionRuleView> ruleView;
    engine::Ref<engine::Node> taskNode; // all that the rules hide
    engine::Ref<MissionPopTip> missionPopTip;
    engine::Ref<RewardBubbleItem> rewardBubbleItem;
    engine::Ref<engine::Animator> blackAnimator;
    engine::Ref<PassGuide> passGuide;
    engine::Ref<engine::Node> TopestMask;
    int _disabledClicks = 0; // by so many
};
