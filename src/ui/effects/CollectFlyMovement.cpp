/*
 * Sends six copies of a picture along one path, which TryStartMove computes once for all of them.
 * A cell waits its turn, grows, flies, flashes and destroys its own node. Only the last cell gets
 * the caller's callback, so the others report to nobody.
 */
#include "ui/effects/CollectFlyMovement.h"

#include "engine/animation/Tween.h"
#include "engine/core/Node.h"
#include "engine/view/Image.h"
#include "framework/UIUtility.h"
#include "ui/effects/ObjectCurveMovement.h"

using namespace engine;

COMPONENT_TYPE(MoveCell, FIELD(FlyImage), FIELD(EndLightNode))
COMPONENT_TYPE(CollectFlyMovement, FIELD(_cellTemplate))

namespace {

constexpr int kCells = 6;
constexpr float kPause = 0.1f, kGrow = 0.2f, kFlight = 0.4f, kFlash = 0.2f; // seconds

} // namespace

void MoveCell::StartMoveCell(
    const std::string& sprite, Path path, float delay, float share, Callback<> endCallback) {
    FlyImage->sprite = sprite;
    _endCallback = std::move(endCallback);
    GetNode().SetWorldPosition(path.At(0));
    // Without size the cell is unseen while it waits for its turn.
    GetNode().SetScale({});
    Start(Fly(std::move(path), delay, share));
}

Step MoveCell::Fly(Path path, float delay, float share) {
    co_await Seconds(delay);
    co_await ScaleTo(&GetNode(), {1, 1, 1}, kGrow);
    const StepHandle flight = Start(MoveAlong(&GetNode(), path, kFlight, Ease::Linear));
    // A share of 0.5 reports 0.2 seconds into the flight of 0.4; from 1 on, the call after the
    // landing does it.
    if (share < 1) {
        co_await Seconds(kFlight * share);
        TellEnd();
    }
    co_await Until([flight] { return !flight.IsRunning(); });
    TellEnd();
    EndLightNode->SetActive(true);
    co_await FadeTo(&GetNode(), 0, kFlash);
    GetNode().Destroy();
}

void MoveCell::TellEnd() {
    // The member is emptied before the call, so the landing and OnDisable find nothing left to
    // call after an early report.
    if (const Callback<> callback = std::exchange(_endCallback, {}))
        callback();
}

void CollectFlyMovement::TryStartMove(
    const std::string& sprite, Callback<> endCallback, const Node& target, float share) {
    if (!_me || !_me->IsLive()) {
        if (endCallback)
            endCallback();
        return;
    }
    const Path path =
        ObjectCurveMovement::GetPath(_me->GetNode().WorldPosition(), target.WorldPosition(), {});
    // The last cell starts after 0.5 seconds and, with 0.2 to grow and 0.4 to fly, lands at about
    // 1.1.
    for (int i = 1; i <= kCells; ++i) {
        MoveCell* cell = UIUtility::CreateObj(_me->_cellTemplate, &_me->GetNode())->Get<MoveCell>();
        const Callback<> callback = i == kCells ? endCallback : Callback<>();
        cell->StartMoveCell(sprite, path, kPause * static_cast<float>(i - 1), share, callback);
    }
}
