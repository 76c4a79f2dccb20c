#pragma once
#include "engine/view/TouchTarget.h"
#include "framework/Callback.h"

// Lets code hear of the touches of a view that has no control of its own for them. Each handler is called
// with the view.
//
//   PointerEventListener::Get(icon)->onClick = [this](Node&) { Open(); };
class PointerEventListener : public engine::TouchTarget {
    COMPONENT(PointerEventListener, engine::TouchTarget)
public:
    using VoidDelegate = Callback<engine::Node&>;

    static PointerEventListener* Get(engine::Node* view); // added if there is none; null without a view

    VoidDelegate onClick, onDown, onEnter, onExit, onUp;
    VoidDelegate onDrag; // with this one no list around the view scrolls by it
    // With one of these a press selects the view, until another touch or the back key: when it is selected,
    // in each frame until then, and when the player presses Enter.
    VoidDelegate onSelect, onUpdateSelect, onSubmit;

    void OnEnter() override { Tell(onEnter); }
    void OnExit() override { Tell(onExit); }
    void OnPress(engine::Vec2 point) override;
    void OnRelease(engine::Vec2 /*point*/) override { Tell(onUp); }
    void OnClick() override { Tell(onClick); }
    bool TakesDrag(engine::Vec2 /*movement*/) const override { return onDrag != nullptr; }
    void OnDrag(engine::Vec2 /*point*/) override { Tell(onDrag); }
    void OnFrame() override;
    void OnKey(engine::EditKey key) override;

private:
    void Tell(VoidDelegate handler) const; // a copy, since it may set another one in its own place
};
