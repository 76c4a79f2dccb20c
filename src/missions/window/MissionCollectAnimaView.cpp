/*
 * Creates a number of icons at one point and lets each run its own Fly: a burst to a random place,
 * a pause, then the flight to the target. The delays are sorted, so the first icon reports the
 * first arrival and the last one reports the end.
 */
#include "missions/window/MissionCollectAnimaView.h"

#include "engine/animation/Tween.h"
#include "engine/core/Node.h"
#include "engine/view/Image.h"
#include "utility/RandomUtility.h"

using namespace engine;

COMPONENT_TYPE(
    MissionCollectAnimaView,
    FIELD(StartDelayRange),
    FIELD(BombTime),
    FIELD(StayTime),
    FIELD(FlyTime),
    FIELD(BombRangeX),
    FIELD(BombRangeY),
    FIELD(BombCurve),
    FIELD(FlyCurve),
    FIELD(InitRotation),
    FIELD(BombTargetRotation),
    FIELD(TargetRotation))

namespace {

float RollWhole(Vec2 range) {
    return static_cast<float>(RandomUtility::RandomRangeWithoutRandomGenerator(
        static_cast<int>(range.x), static_cast<int>(range.y)));
}

} // namespace

void MissionCollectAnimaView::PlayScoreFlyAnima(
    const std::string& scoreIcon,
    int count,
    Vec2 from,
    Vec2 to,
    const Callback<>& firstArriveCallBack,
    const Callback<>& endCallBack) {
    // The shortest and the longest delay are fixed, so the loop starts at 2: a count of 5 adds
    // three random ones.
    std::vector<float> delays{0, StartDelayRange};
    for (int i = 2; i < count; ++i)
        delays.push_back(StartDelayRange * RandomUtility::UnseededFloat());
    std::ranges::sort(delays);
    for (std::size_t i = 0; i < delays.size(); ++i) {
        Node* icon = Node::Create(std::to_string(i), &GetNode());
        icon->SetSize({92, 92});
        icon->SetWorldPosition(from);
        icon->SetRotation({0, 0, RollWhole(InitRotation)});
        Image* image = icon->Add<Image>();
        image->sprite = scoreIcon;
        image->touchable = false;
        const bool isLast = i + 1 == delays.size();
        Start(Fly(icon, delays[i], to, i == 0 ? firstArriveCallBack : isLast ? endCallBack : Callback<>()));
    }
}

// The arguments are taken by value because the coroutine goes on after PlayScoreFlyAnima has
// returned.
Step MissionCollectAnimaView::Fly(Ref<Node> icon, float delay, Vec2 to, Callback<> arrive) {
    const Vec3 from = icon->GetPlace().position;
    // The moves work in the parent's space. Putting the icon on the target for a moment converts
    // the world place, then it goes back.
    icon->SetWorldPosition(to);
    const Vec3 target = icon->GetPlace().position;
    icon->SetPosition(from);

    const Vec3 bombed{from.x + RollWhole(BombRangeX), from.y + RollWhole(BombRangeY), from.z};
    const Vec3 bombTurn{0, 0, RollWhole(BombTargetRotation)}, lastTurn{0, 0, TargetRotation};
    // The delay stretches the burst instead of holding the icon back: with 0.2 it takes 0.55
    // seconds at the default BombTime of 0.35.
    Start(RotateTo(icon, bombTurn, BombTime + delay, BombCurve));
    co_await MoveTo(icon, bombed, BombTime + delay, BombCurve);
    co_await Seconds(StayTime);
    Start(RotateTo(icon, lastTurn, FlyTime, FlyCurve));
    co_await MoveTo(icon, target, FlyTime, FlyCurve);
    icon->Destroy();
    if (arrive)
        arrive();
}
