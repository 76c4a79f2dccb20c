#pragma once
#include "engine/core/Component.h"
#include "engine/core/Event.h"

#include <cstdint>
#include <string>
#include <vector>

namespace engine {
class Animator;
class Image;
class Text;
} // namespace engine

class Mission;
class MissionChain;

// The current mission of one of the week's chains.
class WeeklyMissionItem : public engine::Component {
    COMPONENT(WeeklyMissionItem, engine::Component)
public:
    void ResetMissionChain(MissionChain& chain);
    void CollectOnClick();
    void GoOnCilck(); // into the machine that the mission names
    void Clear();
    void SetLock(bool isLocked); // keeps what it shows
    const Mission* GetMission() const { return _mission; }
    engine::Vec2 StarPosition() const; // of what it brings to the season

    engine::Event<WeeklyMissionItem&> onCollect;

private:
    void OnMissionChanged();
    void Refresh();

    engine::Ref<engine::Image> iconImage, progressSlider;
    engine::Ref<engine::Text> targetText, progressText, creditText, scoreText;
    engine::Ref<engine::Node> collectButton, goSpinButton, collectedObj;
    engine::Ref<Mission> _mission;
    engine::Ref<MissionChain> _chain;
    bool _lock = false;
};

// The page of the week: five missions, and the way from one reward of their score to the next.
class MissionWeeklyContent : public engine::Component {
    COMPONENT(MissionWeeklyContent, engine::Component)
public:
    void OnCreate() override;
    void OnEnable() override { Refresh(); }
    void OnDisable() override;

    void CollectOnClick(); // the first reward that waits
    void SeeMoreOnClick();

private:
    void CollectMission(WeeklyMissionItem& item) { Start(Collect(&item)); }
    engine::Step Collect(engine::Ref<WeeklyMissionItem> item);
    void EndCollect();
    void Refresh();
    void ShowProgress(float share, int length);

    engine::Ref<engine::Image> slider;
    engine::Ref<engine::Text> progressText;
    engine::Ref<engine::Animator> weeklyEffectAnimator;
    engine::Ref<engine::Node> effectGiftObj, seeMoreButton, collectButton;
    std::vector<engine::Ref<WeeklyMissionItem>> missionItems;
    engine::Ref<WeeklyMissionItem> _collected; // while its reward is being shown
};
