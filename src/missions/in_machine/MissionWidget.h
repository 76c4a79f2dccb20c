#pragma once
#include "engine/core/Component.h"
#include "tables/MissionFreshType.h"

namespace engine {
class Animator;
class Image;
class Text;
} // namespace engine

class Mission;

// A face of the missions' widget: what a mission wants now. The player spins for it, takes its reward, or
// waits for the next ones.
class MissionWidget : public engine::Component {
    COMPONENT(MissionWidget, engine::Component)
public:
    void OnEnable() override { Refresh(); }
    void OnFrame() override { UpdateTime(); }

    void SetMission(Mission* mission); // null: none
    void ContentOnClick();             // to its window, between two rounds

protected:
    virtual MissionFreshType FreshType() const { return MissionFreshType::Daily; }
    virtual void Refresh();

    engine::Ref<Mission> _currentMission;

private:
    void RefreshProgress();
    void UpdateTime();

    engine::Ref<engine::Text> timeText, claimText, spinText, spinCountText; // one of them shows
    engine::Ref<engine::Image> wave;                                        // rises with the progress
    engine::Ref<engine::Animator> rewardAnimator;
};

class DailyMissionWidget : public MissionWidget {
    COMPONENT(DailyMissionWidget, MissionWidget)
private:
    void Refresh() override;

    engine::Ref<engine::Image> iconImage, finishImage;
};

class WeeklyMissionWidget : public MissionWidget {
    COMPONENT(WeeklyMissionWidget, MissionWidget)
private:
    MissionFreshType FreshType() const override { return MissionFreshType::Weekly; }
};
