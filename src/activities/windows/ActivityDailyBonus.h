#pragma once
#include "framework/SimpleSingleton.h"
#include "ui/windows/PopUpControler.h"

#include <deque>

namespace engine {
class Animator;
class Image;
class Text;
} // namespace engine

class ActivityBase;
class ActivityDailyBonusHandler;
class ActivityDailyBonusRootPanel;

struct ActivityDailyBonusWindowInfo {
    int order = 0;                                          // higher ones come first
    engine::Ref<const ActivityBase> activity;               // an open event
    std::string window = "Common/ActivityDailyBonusWindow"; // a template with an ActivityDailyBonusWindow
};

// The calendars of timed events: whenever the daily bonus is tried, those that pay today are shown before it,
// one after the other. An event that has one registers it when it opens.
class ActivityDailyBonusManager : public SimpleSingleton<ActivityDailyBonusManager> {
public:
    void RegisterWindow(const ActivityDailyBonusWindowInfo& info); // once for each event
    void TryShow();                                                // in the lobby

private:
    std::vector<ActivityDailyBonusWindowInfo> _windowInfosList;
    engine::Ref<ActivityDailyBonusRootPanel> _rootPanel;
};

// The window of the queue in which the calendars follow one another.
class ActivityDailyBonusRootPanel : public PopUpControler {
    COMPONENT(ActivityDailyBonusRootPanel, PopUpControler)
public:
    void Init(std::deque<ActivityDailyBonusWindowInfo> windows);
    void Show() override;
    void Hide() override { Leave(/*isForGood=*/true); }
    void OpenNext();

private:
    std::deque<ActivityDailyBonusWindowInfo> _windowInfos;
    engine::Ref<engine::Node> _currentWindow;
};

// One day of a calendar.
class ActivityDailyBonusCell : public engine::Component {
    COMPONENT(ActivityDailyBonusCell, engine::Component)
public:
    void UpdateView(const ActivityDailyBonusHandler& handler, int day);
    engine::Step PlayGotAnima();

private:
    engine::Ref<engine::Animator> CellAnimator;
    engine::Ref<engine::Image> _picture;
    engine::Ref<engine::Text> DayText, BonusText;
    engine::Ref<engine::Node> RecievedBackGroundObj, NotRecievedBackGroundObj, GotTagObject;
};

// A calendar with a cell for each day, and the button that collects today's reward.
class ActivityDailyBonusWindow : public engine::Component {
    COMPONENT(ActivityDailyBonusWindow, engine::Component)
public:
    void UpdateView(ActivityDailyBonusHandler& handler);
    void OnCollectClick();

private:
    engine::Step Collect();

    engine::Ref<ActivityDailyBonusHandler> _handler;
    engine::Ref<engine::Node> _cellParent, _collect;
    std::string _cellTemplate;
    std::vector<engine::Ref<ActivityDailyBonusCell>> _cells;
};
