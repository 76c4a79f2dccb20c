#pragma once
#include "engine/core/Component.h"
#include "framework/Callback.h"

namespace engine {
class Animator;
}

// Lets a panel jump open when it is shown, and closed before whoever opened it takes it away:
//
//   _jumpController->Open(false, [this] { GetNode().Destroy(); });
//
// A template may give the node an animator of its own with the switch "Close"; otherwise it gets the one
// that all panels share.
class WidgetJumpController : public engine::Component {
    COMPONENT(WidgetJumpController, engine::Component)
public:
    void OnCreate() override;
    void OnEnable() override;

    // Calls back once the panel has had the length of the clip that it shows now, and a moment more. So the
    // two clips of a panel are equally long. Not if it is hidden meanwhile.
    void Open(bool open, Callback<> func = {});

private:
    engine::Ref<engine::Animator> _animator; // optional
};
