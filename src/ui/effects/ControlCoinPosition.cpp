/*
 * Flies the children of a node to a target whenever the node is enabled. OnEnable has StandardPath
 * sample one Bezier curve, gives every child a copy with shifted points and starts a Fly step for
 * it. OnDisable puts the children back where OnCreate found them.
 */
#include "ui/effects/ControlCoinPosition.h"

#include "engine/animation/Tween.h"
#include "engine/core/Node.h"
#include "engine/core/World.h"
#include "framework/BezierUtility.h"
#include "utility/RandomUtility.h"

using namespace engine;

COMPONENT_TYPE(
    ControlCoinPosition,
    OPTIONAL(targetpoint),
    FIELD(delayMin),
    FIELD(delayMax),
    FIELD(curve),
    FIELD(bezierControlPosition),
    FIELD(posRandom),
    FIELD(initScale))

namespace {

constexpr int kPieces = 10;                              // of the way
constexpr float kShortestFlight = 1.3f, kLongest = 1.5f; // seconds

float Between(float min, float max) {
    return min + (max - min) * RandomUtility::UnseededFloat();
}

} // namespace

void ControlCoinPosition::OnCreate() {
    // Places are matched to children by index in OnDisable, so the children must keep their number
    // and order from here on.
    for (const Node* coin : GetNode().Children())
        _oriPosition.push_back(coin->GetPlace().position);
}

void ControlCoinPosition::OnEnable() {
    const std::vector<Vec2> standardPath = StandardPath();
    for (Node* coin : GetNode().Children()) {
        std::vector<Vec2> points = standardPath;
        for (Vec2& point : points) {
            // The last point is left alone, so that the coins spread on the way and still meet at
            // the target.
            if (&point != &points.back())
                point = point + Vec2{Between(0, posRandom), Between(0, posRandom)};
        }
        Start(Fly(coin, std::move(points)));
    }
}

void ControlCoinPosition::OnDisable() {
    // Otherwise coins would wait out their delay at the target when they are shown the next time.
    for (std::size_t i = 0; i < _oriPosition.size(); ++i)
        GetNode().Children()[i]->SetPosition(_oriPosition[i]);
}

float ControlCoinPosition::GetAnimationDuration() const {
    // Both parts are the longest that Fly can draw: by default 1 + 1.5 = 2.5 seconds.
    return delayMax + kLongest;
}

std::vector<Vec2> ControlCoinPosition::StandardPath() const {
    BezierUtility& bezier = BezierUtility::Instance();
    // The instance is shared, and points left in it from an earlier curve would bend this one.
    bezier.ClearPosition();
    const auto add = [&bezier](Vec2 point) { bezier.AddPosition({point.x, point.y, 0}); };
    add(GetNode().WorldPosition());
    for (const Vec2 point : bezierControlPosition)
        add(point);
    add(Target());
    std::vector<Vec2> points;
    // Both ends count, so ten pieces give eleven points, from 0 through 0.1 to 1.
    for (int i = 0; i <= kPieces; ++i) {
        const Vec3 point = bezier.GetPointAt(static_cast<float>(i) / kPieces);
        points.push_back({point.x, point.y});
    }
    return points;
}

Vec2 ControlCoinPosition::Target() const {
    if (targetpoint)
        return targetpoint->WorldPosition();
    for (Node* root : World::Current().Roots()) {
        const bool isScene = !root->SurvivesSceneChange(); // windows may show credits, too
        if (const Node* coin = isScene ? root->FindDeep("Credits/Coin") : nullptr)
            return coin->WorldPosition();
    }
    // With no credits in sight the curve ends where it began.
    return GetNode().WorldPosition();
}

Step ControlCoinPosition::Fly(Ref<Node> coin, std::vector<Vec2> points) {
    coin->SetScale({initScale, initScale, initScale});
    const float seconds = Between(kShortestFlight, kLongest);
    co_await Seconds(Between(delayMin, delayMax));
    const Path path = Path::Through(std::move(points));
    // Not waited for: growth and flight run side by side with the same time and curve, so a coin
    // has its full size just as it arrives.
    Start(ScaleTo(coin, {1, 1, 1}, seconds, curve));
    co_await MoveAlong(coin, path, seconds, curve);
}
