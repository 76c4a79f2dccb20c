#pragma once
#include "engine/view/TouchTarget.h"

namespace engine {
class Text;
}

// Lies over the bar of the player's level and tells, as long as it is pressed, how far the next level is.
class ExpInfoController : public engine::TouchTarget {
    COMPONENT(ExpInfoController, engine::TouchTarget)
public:
    void OnEnable() override { Show(false); }
    void OnDisable() override { Show(false); }
    void OnPress(engine::Vec2) override { Show(true); }
    void OnRelease(engine::Vec2) override { Show(false); }
    void OnFrame() override;

private:
    void Show(bool isShown);

    engine::Ref<engine::Node> _expInfoRoot;
    engine::Ref<engine::Text> _expinfoText;
};
