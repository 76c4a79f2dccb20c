#pragma once
#include "engine/core/Enum.h"
#include "engine/core/Event.h"
#include "engine/view/TouchTarget.h"

#include <optional>

namespace engine {

// What happens at the ends of the content: nothing, it is pulled back, or it stops dead.
ENUM(ScrollEnds, Free, Elastic, Clamped)

// Moves its content behind the window that is the content's parent: with the finger, on from there after a
// flick, with the wheel, and by code. Content that is smaller than the window rests by its pivot: one with
// the pivot at the top stays at the top.
class ScrollView : public TouchTarget {
    COMPONENT(ScrollView, TouchTarget)
public:
    bool horizontal = true, vertical = true;
    ScrollEnds ends = ScrollEnds::Elastic;
    bool inertia = true;

    // Raised once in each frame in which the content has moved or changed its size, whoever did it.
    Event<> scrolled;

    Node& Content() const; // an empty node if the template names none

    // That of the content node, from its anchor. Setting it does not stop a motion.
    Vec2 Position() const;
    void SetPosition(Vec2 value);
    // The share of the way from the left end to the right one and from the bottom to the top.
    Vec2 NormalizedPosition() const;
    void SetNormalizedPosition(Vec2 value);

    void GlideTo(Vec2 position); // as the wheel does
    virtual void Stop();
    Vec2 Velocity() const { return _velocity; } // units a second
    void SetVelocity(Vec2 value) { _velocity = value; }

    // A control inside the view may hand on its own touches with the last three.
    bool TakesDrag(Vec2 movement) const override;
    void OnBeginDrag(Vec2 point) override;
    void OnDrag(Vec2 point) override;
    void OnEndDrag(Vec2 /*point*/) override { LetGo(); }

    bool Catches() const override;
    void OnPress(Vec2 /*point*/) override { Hold(); }
    void OnRelease(Vec2 /*point*/) override { LetGo(); }
    bool OnWheel(Vec2 notches) override;
    void OnLateFrame() override;
    void OnDisable() override;
    void Check(std::vector<std::string>& problems) override;

protected:
    virtual void Hold(); // a finger is on it; twice, if the press becomes a drag
    virtual void LetGo();
    virtual Vec2 WayBack(Vec2 position) const;               // from there to where the content may rest
    virtual void OnScrolled() {}                             // just before others are told
    Vec2 Goal() const { return _goal.value_or(Position()); } // where a glide ends

private:
    struct Extent {
        Rect window, content; // both in the space of the window
        friend bool operator==(const Extent&, const Extent&) = default;
    };
    Extent Measure() const;
    void MoveOn(float seconds);
    Vec2 ToWindow(Vec2 point) const;

    mutable Ref<Node> _content;
    Vec2 _velocity;
    std::optional<Vec2> _goal; // of a glide
    bool _isHeld = false;
    Vec2 _grip;         // from the finger to the position, in the space of the window
    Vec2 _lastPosition; // in the frame before
    Extent _seen;       // when last told
};

} // namespace engine
