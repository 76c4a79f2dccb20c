#pragma once
#include "engine/core/Event.h"
#include "engine/core/Geometry.h"

#include <string>
#include <vector>

namespace engine {

class TouchTarget;

// What comes from outside: touches, keys, pause notices. The window, a script and a test push into the
// same queue, and each frame begins by handing out what is in it, in the order in which it happened.
class Input {
public:
    // Points are on the reference screen.
    void Press(Vec2 point) { _queue.push_back({Kind::Press, point, {}}); }
    void Move(Vec2 point) { _queue.push_back({Kind::Move, point, {}}); }
    void Release(Vec2 point) { _queue.push_back({Kind::Release, point, {}}); }
    void Back() { _queue.push_back({Kind::Back, {}, {}}); }
    void Pause() { _queue.push_back({Kind::Pause, {}, {}}); }
    void Resume() { _queue.push_back({Kind::Resume, {}, {}}); }

    void HandOut(); // called by the world

    bool IsTouched() const { return _isTouched; }
    Vec2 Point() const { return _point; }                // where the last touch is or was
    bool IsBackReleased() const { return _isBackReleased; } // the back key, in this frame

    Event<> onBack;
    Event<bool> onPause; // true when the player leaves the game, false when he is back

private:
    enum class Kind { Press, Move, Release, Back, Pause, Resume };
    struct Entry {
        Kind kind;
        Vec2 point;
        std::string text;
    };
    void HandOut(const Entry& entry);

    std::vector<Entry> _queue;
    Ref<TouchTarget> _pressed;
    Vec2 _point;
    bool _isTouched = false, _isBackReleased = false;
};

} // namespace engine
