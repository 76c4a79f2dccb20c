#pragma once
#include "engine/core/Component.h"
#include "framework/Callback.h"

namespace engine {
class Image;
struct Picture;
} // namespace engine

namespace ScreenShotMakeTexture {

// The screen as this frame shows it. The callback gets it with the next frame, if the host is still shown
// then.
void TakeScreenshot(engine::Component& host, Callback<const engine::Picture&> callback);

} // namespace ScreenShotMakeTexture

// A live miniature of the screen.
class SmallWindows : public engine::Component {
    COMPONENT(SmallWindows, engine::Component)
public:
    void OnEnable() override { Refresh(); }
    void OnDestroy() override;

private:
    void Refresh(); // for as long as it is shown
    void Show(const engine::Picture& screen);

    engine::Ref<engine::Image> SmallWindow;
};
