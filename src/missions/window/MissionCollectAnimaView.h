#pragma once
#include "engine/animation/Curve.h"
#include "engine/core/Component.h"
#include "framework/Callback.h"

#include <string>

// Icons burst out of a point, hang there for a moment, and fly to another one.
class MissionCollectAnimaView : public engine::Component {
    COMPONENT(MissionCollectAnimaView, engine::Component)
public:
    // Never fewer than two. The places are in the world.
    void PlayScoreFlyAnima(
        const std::string& scoreIcon,
        int count,
        engine::Vec2 from,
        engine::Vec2 to,
        const Callback<>& firstArriveCallBack,
        const Callback<>& endCallBack);

private:
    engine::Step Fly(engine::Ref<engine::Node> icon, float delay, engine::Vec2 to, Callback<> arrive);

    float StartDelayRange = 0.3f, BombTime = 0.35f, StayTime = 0.15f, FlyTime = 0.5f; // seconds
    engine::Vec2 BombRangeX{-170, 170}, BombRangeY{-110, 130};
    engine::Curve BombCurve = engine::Ease::OutQuad, FlyCurve = engine::Ease::InQuad;
    engine::Vec2 InitRotation{-30, 30}, BombTargetRotation{-60, 60}; // degrees
    float TargetRotation = 0;
};
