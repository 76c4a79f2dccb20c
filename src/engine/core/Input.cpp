#include "engine/core/Input.h"

#include "engine/core/Node.h"
#include "engine/core/World.h"
#include "engine/view/DrawOrder.h"
#include "engine/view/TouchTarget.h"

namespace engine {
namespace {

TouchTarget* FindTarget(Vec2 point) {
    for (const Node* node = HitTest(World::Current(), point); node; node = node->Parent()) {
        if (TouchTarget* target = node->Get<TouchTarget>(); target && target->IsLive())
            return target;
    }
    return nullptr;
}

} // namespace

void Input::HandOut() {
    _isBackReleased = false;
    // A handler may push more; that waits for the next frame.
    for (const Entry& entry : std::exchange(_queue, {}))
        HandOut(entry);
}

void Input::HandOut(const Entry& entry) {
    switch (entry.kind) {
    case Kind::Press:
        _point = entry.point;
        _isTouched = true;
        _pressed = FindTarget(entry.point);
        if (_pressed)
            _pressed->OnPress(entry.point);
        return;
    case Kind::Move:
        _point = entry.point;
        if (_pressed && _pressed->IsLive())
            _pressed->OnDrag(entry.point);
        return;
    case Kind::Release: {
        _point = entry.point;
        _isTouched = false;
        const Ref<TouchTarget> target = std::exchange(_pressed, nullptr);
        if (target && target->IsLive())
            target->OnRelease(entry.point, FindTarget(entry.point) == target);
        return;
    }
    case Kind::Back:
        _isBackReleased = true;
        return onBack.Raise();
    case Kind::Pause:
        return onPause.Raise(true);
    case Kind::Resume:
        return onPause.Raise(false);
    }
}

} // namespace engine
