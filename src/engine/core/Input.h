#pragma once
#include "engine/core/Event.h"
#include "engine/core/Geometry.h"

#include <string>
#include <vector>

namespace engine {

class Node;
class TouchTarget;

enum class TouchPhase { Began, Moved, Resting, Ended };

// A finger on the screen, or the mouse with its button down.
struct Touch {
    int finger;
    Vec2 point;
    TouchPhase phase;
    bool isLifted = false; // a tap within one frame is Began in that frame and Ended in the next
};

enum class EditKey { Left, Right, Home, End, Backspace, Delete, Enter };

// What comes from outside: touches, the wheel, text, keys, pause notices. The window, a script and a test
// push into the same queue, and each frame begins by handing out what is in it, in the order in which it
// happened. What the controls hear of it, see view/TouchTarget.h.
class Input {
public:
    static constexpr int kMouse = 0; // also hovers; fingers have other numbers

    // Points are on the reference screen.
    void Press(Vec2 point, int finger = kMouse) { Push({Kind::Press, point, finger}); }
    void Move(Vec2 point, int finger = kMouse);
    void Release(Vec2 point, int finger = kMouse) { Push({Kind::Release, point, finger}); }
    // Away from the hand is y > 0, to the right x > 0.
    void Wheel(Vec2 point, Vec2 notches) { Push({Kind::Wheel, point, 0, notches}); }
    void Type(std::string text) { Push({.kind = Kind::Type, .text = std::move(text)}); }
    void Press(EditKey key) { Push({.kind = Kind::Key, .key = key}); }
    void Back() { Push({Kind::Back}); } // the escape key, or the back key of a phone
    void Pause() { Push({Kind::Pause}); }
    void Resume() { Push({Kind::Resume}); }

    void HandOut(); // called by the world

    const std::vector<Touch>& Touches() const { return _touches; } // in this frame, the oldest first
    bool HasTouchBegun() const { return !_touches.empty() && _touches[0].phase == TouchPhase::Began; }

    // The node whose controls a touch there would press; null if there is none. For what lies there without
    // being a control, see HitTest in view/DrawOrder.h.
    Node* TargetAt(Vec2 point) const;

    // Text and keys go to one control, until a touch elsewhere or the back key takes the focus away.
    void SetFocus(TouchTarget* target, bool wantsText = true);
    void EndFocus(const TouchTarget* target); // if it has it
    TouchTarget* Focus() const;
    bool WantsText() const; // the window opens its keyboard

    Event<> onBack;      // unless it only ended the focus
    Event<bool> onPause; // true when the player leaves the game, false when he is back

private:
    enum class Kind { Press, Move, Release, Wheel, Type, Key, Back, Pause, Resume };
    struct Entry {
        Kind kind;
        Vec2 point{};
        int finger = 0;
        Vec2 notches{};
        EditKey key{};
        std::string text{};
    };
    struct Pointer {
        int finger = kMouse;
        bool isDown = false;
        bool hasDragged = false;
        Vec2 start;        // where it went down
        Ref<Node> entered; // what it is over; while it is down this can only be what it pressed
        Ref<Node> pressed;
        Ref<TouchTarget> dragged;
    };

    void Push(Entry entry) { _queue.push_back(std::move(entry)); }
    void HandOut(const Entry& entry);
    void ForgetHidden();
    void UpdateTouches(const Entry& entry);
    Pointer& FindPointer(int finger);
    bool ServesAnother(const Pointer& pointer, const Node& node) const;
    void OnPress(Pointer& pointer, Vec2 point);
    void OnMove(Pointer& pointer, Vec2 point);
    void OnRelease(Pointer& pointer, Vec2 point, bool mayClick);
    void Hover(Pointer& pointer, Vec2 point);
    void Enter(Pointer& pointer, Node* node);
    bool IsOver(Node& node, Vec2 point) const;

    std::vector<Entry> _queue;
    std::vector<Touch> _touches;
    std::vector<Pointer> _pointers;
    Ref<TouchTarget> _focus;
    bool _wantsText = false;
};

} // namespace engine
