#pragma once
#include "engine/core/Event.h"
#include "engine/view/TouchTarget.h"

#include <limits>

namespace engine {

// Gives way under the finger and comes back, while its place stays free for animations. Fields are read anew
// in every frame: assign and be done.
class Button : public TouchTarget {
    COMPONENT(Button, TouchTarget)
public:
    bool interactable = true;
    bool looksDisabled = false; // also while it is not
    Calls onClick;              // set by templates
    Event<> clicked;            // for code
    std::string sound;          // of a click, such as "Audio/Sound/Click"

    // Held for longer than this it raises longPressed instead of a click; 0 is never.
    float longPressSeconds = 0;
    Calls onLongPress;
    Event<> longPressed;

    // For the image of the node. Without them it is brighter under the mouse, and darker when disabled.
    std::string hoverSprite, pressedSprite, disabledSprite;

    virtual void Click(); // as if the player had done it

    void OnEnter() override;
    void OnExit() override;
    void OnPress(Vec2 point) override;
    void OnRelease(Vec2 point) override;
    void OnClick() override;
    void OnFrame() override;
    void OnDisable() override;

private:
    static constexpr double kNever = std::numeric_limits<double>::infinity();

    bool IsHeldDown() const { return _isPressed && _isOver; }
    void MoveOn(float seconds);
    void Show();

    bool _isOver = false, _isPressed = false;
    double _longPressTime = kNever; // game time at which this press becomes a long one
    bool _wasLongPress = false;
    bool _isDipping = false; // on its way down, which it finishes after a short tap too
    float _depth = 0;        // 1 is all the way down

    // Of the image: at rest, and as last set here. Any other comes from the game and is the new one at rest.
    std::string _restSprite, _shownSprite; // fields, since a copy of a pressed button has to know them too
};

} // namespace engine
