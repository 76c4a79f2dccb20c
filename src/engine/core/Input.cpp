#include "engine/core/Input.h"

#include "engine/core/Node.h"
#include "engine/core/World.h"
#include "engine/view/DrawOrder.h"
#include "engine/view/TouchTarget.h"

#include <cmath>

namespace engine {
namespace {

constexpr float kDragThreshold = 12; // a finger that taps strays less, in units of the reference screen

std::vector<Ref<TouchTarget>> LiveTargets(const Node& node) {
    std::vector<Ref<TouchTarget>> result;
    for (const auto& component : node.Components()) {
        if (TouchTarget* target = dynamic_cast<TouchTarget*>(component.get()); target && target->IsLive())
            result.emplace_back(target);
    }
    return result;
}

// Any of them may hide or destroy the others, and the node.
template <class... Parameters>
void Tell(Node* node, void (TouchTarget::*moment)(Parameters...), Parameters... parameters) {
    if (!node)
        return;
    for (const Ref<TouchTarget>& target : LiveTargets(*node)) {
        if (target && target->IsLive())
            (target->*moment)(parameters...);
    }
}

// The nearest target, from a node upwards, that says yes.
template <class Question>
TouchTarget* FindAbove(Node* node, const Question& question) {
    for (; node; node = node->Parent()) {
        for (const Ref<TouchTarget>& target : LiveTargets(*node)) {
            if (question(*target))
                return target;
        }
    }
    return nullptr;
}

// Who scrolls along the movement goes before who scrolls across it.
TouchTarget* FindDragged(Node* node, Vec2 movement) {
    const bool isLevel = std::abs(movement.x) > std::abs(movement.y);
    const Vec2 main = isLevel ? Vec2{movement.x, 0} : Vec2{0, movement.y};
    if (TouchTarget* found = FindAbove(node, [&](TouchTarget& target) { return target.TakesDrag(main); }))
        return found;
    return FindAbove(node, [&](TouchTarget& target) { return target.TakesDrag(movement); });
}

bool IsInside(const Node* node, const Node& outer) {
    while (node && node != &outer)
        node = node->Parent();
    return node;
}

} // namespace

void Input::Move(Vec2 point, int finger) {
    // A mouse reports many more places than there are frames.
    if (!_queue.empty() && _queue.back().kind == Kind::Move && _queue.back().finger == finger)
        _queue.pop_back();
    Push({Kind::Move, point, finger});
}

void Input::HandOut() {
    std::erase_if(_touches, [](const Touch& touch) { return touch.phase == TouchPhase::Ended; });
    for (Touch& touch : _touches)
        touch.phase = touch.isLifted ? TouchPhase::Ended : TouchPhase::Resting;
    ForgetHidden();
    // A handler may push more; that waits for the next frame.
    for (const Entry& entry : std::exchange(_queue, {}))
        HandOut(entry);
}

// What was hidden under the finger and is shown again has lost the touch.
void Input::ForgetHidden() {
    for (Pointer& pointer : _pointers) {
        if (pointer.entered && !pointer.entered->IsActive())
            pointer.entered = nullptr;
        if (pointer.pressed && !pointer.pressed->IsActive())
            pointer.pressed = nullptr;
        if (pointer.dragged && !pointer.dragged->IsLive())
            pointer.dragged = nullptr;
    }
    if (_focus && !_focus->IsLive())
        _focus = nullptr;
}

void Input::HandOut(const Entry& entry) {
    UpdateTouches(entry);
    switch (entry.kind) {
    case Kind::Press:
        return OnPress(FindPointer(entry.finger), entry.point);
    case Kind::Move:
        return OnMove(FindPointer(entry.finger), entry.point);
    case Kind::Release:
        OnRelease(FindPointer(entry.finger), entry.point, true);
        if (entry.finger != kMouse)
            std::erase_if(_pointers, [&](const Pointer& pointer) { return pointer.finger == entry.finger; });
        return;
    case Kind::Wheel:
        FindAbove(TargetAt(entry.point), [&](TouchTarget& target) { return target.OnWheel(entry.notches); });
        return;
    case Kind::Type:
        if (_focus)
            _focus->OnType(entry.text);
        return;
    case Kind::Key:
        if (_focus)
            _focus->OnKey(entry.key);
        return;
    case Kind::Back:
        return _focus ? SetFocus(nullptr) : onBack.Raise();
    case Kind::Pause:
        // The fingers leave the screen unseen.
        for (Pointer& pointer : _pointers)
            OnRelease(pointer, pointer.start, false);
        _touches.clear();
        return onPause.Raise(true);
    case Kind::Resume:
        return onPause.Raise(false);
    }
}

void Input::UpdateTouches(const Entry& entry) {
    if (entry.kind == Kind::Press)
        _touches.push_back({entry.finger, entry.point, TouchPhase::Began});
    if (entry.kind != Kind::Move && entry.kind != Kind::Release)
        return;
    for (Touch& touch : _touches) {
        if (touch.finger != entry.finger || touch.isLifted)
            continue;
        touch.point = entry.point;
        touch.isLifted = entry.kind == Kind::Release;
        if (touch.phase != TouchPhase::Began)
            touch.phase = touch.isLifted ? TouchPhase::Ended : TouchPhase::Moved;
    }
}

Input::Pointer& Input::FindPointer(int finger) {
    for (Pointer& pointer : _pointers) {
        if (pointer.finger == finger)
            return pointer;
    }
    _pointers.emplace_back().finger = finger;
    return _pointers.back();
}

// A control serves one finger at a time.
bool Input::ServesAnother(const Pointer& pointer, const Node& node) const {
    return std::ranges::any_of(_pointers, [&](const Pointer& other) {
        const bool isDragged = other.dragged && &other.dragged->GetNode() == &node;
        return &other != &pointer && (isDragged || other.pressed == &node);
    });
}

void Input::OnPress(Pointer& pointer, Vec2 point) {
    OnRelease(pointer, point, false); // if the window never reported it
    Node* node = TargetAt(point);
    if (_focus && !IsInside(node, _focus->GetNode()))
        SetFocus(nullptr);
    if (TouchTarget* moving = FindAbove(node, [](TouchTarget& target) { return target.Catches(); }))
        node = &moving->GetNode();
    if (node && ServesAnother(pointer, *node))
        node = nullptr;
    pointer.isDown = true;
    pointer.hasDragged = false;
    pointer.start = point;
    pointer.pressed = node;
    Enter(pointer, node);
    Tell(pointer.pressed, &TouchTarget::OnPress, point);
}

void Input::OnMove(Pointer& pointer, Vec2 point) {
    if (!pointer.isDown)
        return Hover(pointer, point);
    if (pointer.hasDragged) {
        if (pointer.dragged)
            pointer.dragged->OnDrag(point);
        return;
    }
    const Vec2 movement = point - pointer.start;
    const bool isTap = std::hypot(movement.x, movement.y) < kDragThreshold;
    TouchTarget* taker = isTap ? nullptr : FindDragged(pointer.pressed, movement);
    if (taker && ServesAnother(pointer, taker->GetNode()))
        taker = nullptr;
    if (!taker) {
        const bool isOver = pointer.pressed && IsOver(*pointer.pressed, point);
        return Enter(pointer, isOver ? pointer.pressed.Get() : nullptr);
    }
    pointer.hasDragged = true;
    pointer.dragged = taker;
    if (&taker->GetNode() != pointer.pressed) {
        Enter(pointer, nullptr);
        Tell(std::exchange(pointer.pressed, nullptr).Get(), &TouchTarget::OnRelease, point);
    }
    if (pointer.dragged)
        pointer.dragged->OnBeginDrag(point);
}

void Input::OnRelease(Pointer& pointer, Vec2 point, bool mayClick) {
    if (!pointer.isDown)
        return;
    pointer.isDown = false;
    if (const Ref<TouchTarget> dragged = std::exchange(pointer.dragged, nullptr))
        dragged->OnEndDrag(point);
    const Ref<Node> node = std::exchange(pointer.pressed, nullptr);
    const bool isClick = mayClick && !pointer.hasDragged && node && IsOver(*node, point);
    Tell(node, &TouchTarget::OnRelease, point);
    if (isClick)
        Tell(node, &TouchTarget::OnClick);
    mayClick ? Hover(pointer, point) : Enter(pointer, nullptr);
}

void Input::Hover(Pointer& pointer, Vec2 point) {
    Enter(pointer, pointer.finger == kMouse ? TargetAt(point) : nullptr);
}

void Input::Enter(Pointer& pointer, Node* node) {
    if (pointer.entered == node)
        return;
    const Ref<Node> entered = node;
    Tell(std::exchange(pointer.entered, entered), &TouchTarget::OnExit);
    Tell(entered, &TouchTarget::OnEnter);
}

Node* Input::TargetAt(Vec2 point) const {
    Node* found = nullptr;
    for (Node* node = HitTest(World::Current(), point); node; node = node->Parent()) {
        const TouchGroup* group = node->Get<TouchGroup>();
        if (group && group->IsLive() && !group->takesTouches)
            return nullptr;
        if (!found && !LiveTargets(*node).empty())
            found = node;
    }
    return found;
}

// A finger at the edge may stray a little outwards, and a pressed control may draw back from under it: what
// counts is what lies there or a small way towards the control's middle.
bool Input::IsOver(Node& node, Vec2 point) const {
    if (TargetAt(point) == &node)
        return true;
    const Rect rect = node.LocalRect();
    const Vec2 way = node.ToWorld().Apply((rect.min + rect.max) * 0.5f) - point;
    const float length = std::hypot(way.x, way.y);
    return length > kDragThreshold && TargetAt(point + way * (kDragThreshold / length)) == &node;
}

void Input::SetFocus(TouchTarget* target, bool wantsText) {
    _wantsText = wantsText;
    const Ref<TouchTarget> before = std::exchange(_focus, target);
    if (before && before != target)
        before->OnFocusEnd();
}

void Input::EndFocus(const TouchTarget* target) {
    if (_focus == target)
        SetFocus(nullptr);
}

TouchTarget* Input::Focus() const {
    return _focus;
}

bool Input::WantsText() const {
    return _focus && _wantsText;
}

} // namespace engine
