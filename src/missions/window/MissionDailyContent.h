#pragma once
#include "engine/core/Component.h"

#include <string>
#include <vector>

namespace engine {
class Image;
class Text;
} // namespace engine

class Mission;
struct NewMissionTargetData;

// One of the day's missions.
class DailyMissionItem : public engine::Component {
    COMPONENT(DailyMissionItem, engine::Component)
public:
    void ResetMission(Mission& mission);
    void CollectOnClick();
    void Clear();

private:
    void Refresh();

    std::vector<engine::Ref<engine::Node>> LockedObjects, DoingObjects, FinishObjects, CollectedObjects;
    engine::Ref<engine::Image> iconImage, progressSlider;
    engine::Ref<engine::Text> titleText, targetText, progressText, creditText, scoreText;
    engine::Ref<Mission> _mission;
};

// A reward on the way of the day's score. Once it is reached, a touch brings it.
class DailyMissionTargetItem : public engine::Component {
    COMPONENT(DailyMissionTargetItem, engine::Component)
public:
    void Reset(const NewMissionTargetData& target);
    void ItemOnClick();
    void Clear() {}

private:
    engine::Ref<engine::Text> scoreText;
    engine::Ref<engine::Node> finishObj, collectedObj;
    int _targetId = 0;
};

// The page of the day: its missions, and the score that they bring.
class MissionDailyContent : public engine::Component {
    COMPONENT(MissionDailyContent, engine::Component)
public:
    void OnCreate() override;
    void OnEnable() override { Refresh(); }

private:
    void Refresh();

    engine::Ref<engine::Image> slider;
    engine::Ref<engine::Text> progressText;
    engine::Ref<engine::Node> missionRoot, missionTargetRoot, recycle;
    std::string missionTemplate, targetTemplate;
    std::vector<engine::Ref<DailyMissionItem>> _usedDailyMissionItemList, _recycledDailyMissionItemList;
    std::vector<engine::Ref<DailyMissionTargetItem>> _usedDailyTargetItemList, _recycledDailyTargetItemList;
};
